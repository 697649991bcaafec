import { memo } from 'react'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { AnimeCard } from './anime-card'

/** A title's card with the number of the episode that is new. */
export const NewEpisodeCard = memo(function NewEpisodeCard({ item }: { item: NewEpisodeResponse }) {
  return <AnimeCard anime={item} topLeftNode={<NewEpisodeBadge number={item.episode_number} />} />
})

export function NewEpisodeBadge({ number }: { number: number }) {
  return (
    <span className="poster-badge">
      <b>{number}</b> серия
    </span>
  )
}
