/*
 * Draws an anime card for a new episode, with the episode's number in a badge at the card's top
 * left. `memo` skips a redraw while `item` stays the same object.
 */
import { memo } from 'react'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import { AnimeCard } from './anime-card'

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
