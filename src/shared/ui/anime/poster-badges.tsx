import { Star, ThumbsDown, ThumbsUp } from 'lucide-react'
import type { AnimeReaction } from '@/shared/contracts/library.contract'
import { animeReactionLabels } from './anime-words'

export function RatingBadge({ rating }: { rating: number }) {
  return (
    <span className="poster-badge">
      <Star className="icon icon-xs star" />
      {rating.toFixed(1)}
    </span>
  )
}

export function ReactionBadge({ reaction }: { reaction: AnimeReaction }) {
  return (
    <span className="poster-badge">
      {reaction === 'like' ? (
        <ThumbsUp className="icon icon-xs text-success" />
      ) : (
        <ThumbsDown className="icon icon-xs text-destructive" />
      )}
      {animeReactionLabels[reaction]}
    </span>
  )
}
