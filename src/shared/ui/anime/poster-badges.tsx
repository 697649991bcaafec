/*
 * Small marks for a title: its rating with one decimal, as a badge or as text, and the viewer's
 * reaction as a thumb.
 */
import { Star, ThumbsDown, ThumbsUp } from 'lucide-react'
import type { AnimeReaction } from '@/shared/contracts/library.contract'
import { animeReactionLabels } from './anime-labels'

/**
 * Has no check for a missing rating, unlike RatingText: 0 would show as "0.0", so the caller
 * decides whether to render it.
 */
export function RatingBadge({ rating }: { rating: number }) {
  return (
    <span className="poster-badge">
      <Star className="icon icon-xs star" />
      {rating.toFixed(1)}
    </span>
  )
}

/** The rating beside a title's name. */
export function RatingText({ rating }: { rating: number | null }) {
  // Zero counts as no rating, like null.
  if (rating === null || rating <= 0) return null
  return (
    <span className="fact fact-accent">
      <Star className="icon icon-sm star" />
      {rating.toFixed(1)}
    </span>
  )
}

export function ReactionBadge({ reaction }: { reaction: AnimeReaction }) {
  const label = animeReactionLabels[reaction]
  // The role makes icon and text one image, which screen readers announce by its label.
  return (
    <span className="poster-badge" role="img" aria-label={label}>
      {reaction === 'like' ? (
        <ThumbsUp className="icon icon-xs text-success" />
      ) : (
        <ThumbsDown className="icon icon-xs text-destructive" />
      )}
      <span className="fold-told">{label}</span>
    </span>
  )
}
