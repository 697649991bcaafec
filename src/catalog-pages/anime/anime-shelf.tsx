/*
 * Shows titles as cards in a named carousel. They pass through `joinPages` as one single page
 * identified by id, and the same id is the React key of each card.
 */
import { joinPages } from '@/catalog/api/join-pages'
import { AnimeCard } from '@/catalog/cards/anime-card'
import { HomeShelf } from '@/catalog/cards/shelf-carousel'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'

interface AnimeShelfProps {
  name: string
  titles: readonly AnimeResponse[]
}

export function AnimeShelf({ name, titles }: AnimeShelfProps) {
  return (
    <HomeShelf name={name}>
      {joinPages([titles], ({ id }) => id).map((anime) => (
        <li key={anime.id}>
          <AnimeCard anime={anime} />
        </li>
      ))}
    </HomeShelf>
  )
}
