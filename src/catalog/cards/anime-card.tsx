/*
 * Draws a title as a poster card with its name, facts and release status. The link to the title's
 * page stands beside the content instead of around it, so the genre links and controls aren't
 * nested in another link. Callers fill the slots on the poster and below the text, and a reaction
 * can take the place of the rating. Memoization only saves a render while the props, slot nodes
 * included, keep their identity.
 */
import { Play } from 'lucide-react'
import { memo, type ReactNode, useState } from 'react'
import { Link } from 'react-router'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeReaction } from '@/shared/contracts/library.contract'
import { AnimePoster, posterGridSizes } from '@/shared/ui/anime/anime-image'
import { animeFormatLabel } from '@/shared/ui/anime/anime-labels'
import { GenreLink } from '@/shared/ui/anime/genre-link'
import { RatingBadge, ReactionBadge } from '@/shared/ui/anime/poster-badges'
import { ListStatusControl } from '../library/list-status-control'
import { AnimeStatusLine } from './anime-status-line'

export interface AnimeCardExtras {
  /** The card's link. By default the title's page. */
  path?: string
  /** Below the list-status control. */
  topLeftNode?: ReactNode
  /**
   * In the top right corner, before `actionNode`.
   */
  statusNode?: ReactNode
  /** A control in the top right corner. Clicks on it don't open the title's page. */
  actionNode?: ReactNode
  /**
   * Rendered after the hover layer and before the corner controls.
   */
  posterOverlayNode?: ReactNode
  /** The last line below the poster. It may contain controls. */
  footerNode?: ReactNode
  /** Replaces the rating. */
  reactionValue?: AnimeReaction | null
  /**
   * The side of the poster that holds the badge, whether it shows a rating or a reaction.
   */
  ratingPosition?: 'left' | 'right'
}

interface AnimeCardProps extends AnimeCardExtras {
  anime: AnimeResponse
}

/**
 * Nothing sets `isHovered` back, so the hover layer stays mounted after the first mouse or pen has
 * entered. A touch doesn't mount it.
 */
export const AnimeCard = memo(function AnimeCard({
  anime,
  path = `/anime/${anime.id}`,
  topLeftNode,
  statusNode,
  actionNode,
  posterOverlayNode,
  footerNode,
  reactionValue,
  ratingPosition = 'right',
}: AnimeCardProps) {
  // The hover layer and its links are only rendered once a pointer enters.
  const [isHovered, setHovered] = useState(false)
  // `??` passes over null but not over an empty string: a `title` of '' is kept, and the heading
  // is then empty.
  const title = anime.title ?? anime.title_romaji ?? anime.title_en
  // A missing part takes its separator with it. The year 2020 without a format label gives `2020`,
  // and with neither the string is empty and its paragraph is left out.
  const facts = [anime.year, animeFormatLabel(anime.format)].filter(Boolean).join(' · ')
  const badge = <PosterBadge rating={anime.rating} reaction={reactionValue} />
  return (
    <article
      className="card"
      onPointerEnter={({ pointerType }) => pointerType !== 'touch' && setHovered(true)}
    >
      <Link
        to={path}
        className="card-link"
        aria-label={title ?? `Аниме ${anime.id}: название неизвестно`}
      />
      <div className="poster">
        <AnimePoster anime={anime} alt={title ?? ''} sizes={posterGridSizes} loading="lazy" />
        {isHovered && <PosterHover genres={anime.genres} />}
        {posterOverlayNode}
        <div className="card-top">
          <div>
            <ListStatusControl anilistId={anime.id} variant="compact" />
            {topLeftNode}
            {ratingPosition === 'left' && badge}
          </div>
          {/* biome-ignore lint/a11y: it only stops the clicks on its controls */}
          <div
            onClick={(event) => {
              // The controls' own handlers have already run when the event bubbles up to here.
              // Cancelling the default also stops a plain link in this corner from being followed.
              event.preventDefault()
              event.stopPropagation()
            }}
          >
            {statusNode}
            {actionNode}
            {ratingPosition === 'right' && badge}
          </div>
        </div>
      </div>
      <div className="card-text">
        <h3 className="type-card clamp-2">{title ?? 'Название неизвестно'}</h3>
        {facts && <p className="type-meta truncate">{facts}</p>}
        <AnimeStatusLine {...anime} />
        {footerNode && <div className="card-foot">{footerNode}</div>}
      </div>
    </article>
  )
})

interface PosterBadgeProps {
  rating: number | null
  reaction: AnimeReaction | null | undefined
}

function PosterBadge({ rating, reaction }: PosterBadgeProps) {
  if (reaction) return <ReactionBadge reaction={reaction} />
  // A rating of 0 counts as no rating: 8.7 gets a badge, 0 and null get none.
  return rating !== null && rating > 0 ? <RatingBadge rating={rating} /> : null
}

/**
 * Shows at most three genres. Their names are the keys, so they have to be distinct.
 */
function PosterHover({ genres }: { genres: readonly string[] }) {
  return (
    <div className="poster-hover">
      <Play className="icon" />
      {genres.length > 0 && (
        <p>
          {genres.slice(0, 3).map((genre) => (
            <GenreLink key={genre} genre={genre} />
          ))}
        </p>
      )}
    </div>
  )
}

/**
 * Uses the class names of the real card, so that both take their layout from the same styles.
 */
export const AnimeCardSkeleton = memo(function AnimeCardSkeleton() {
  return (
    <div className="card" aria-hidden="true">
      <div className="poster bone" />
      <div className="card-text gap-2">
        <i className="bone h-4" />
        <i className="bone h-3.5 w-1/2" />
      </div>
    </div>
  )
})
