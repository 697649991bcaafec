/*
 * Fills the general list layout with anime cards and their skeletons.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { AnimeCard, AnimeCardSkeleton } from './anime-card'
import { AnimeListLayout, type AnimeListLayoutProps } from './anime-list-layout'

type AnimeCardGridProps = Pick<
  AnimeListLayoutProps<AnimeResponse>,
  'items' | 'isLoading' | 'skeletonCount' | 'paging' | 'errorText'
>

/**
 * Both functions are defined outside the component, because a new identity on each render would
 * rebuild the layout's memoized cards.
 */
const idOf = ({ id }: AnimeResponse) => id
const cardOf = (anime: AnimeResponse) => <AnimeCard anime={anime} />

export function AnimeCardGrid(props: AnimeCardGridProps) {
  return (
    <AnimeListLayout {...props} keyOf={idOf} renderItem={cardOf} skeleton={<AnimeCardSkeleton />} />
  )
}
