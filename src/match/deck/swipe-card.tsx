/*
 * Draws one card of the deck and plays its departure. A drag that counts as a swipe only calls
 * `onSwipe`; the card flies off once the parent answers with `swipeDir`, and `onExitComplete` then
 * reports the end of the animation. Whether the card is expanded is its own state, which the text,
 * the badges and the styles share.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { animeDisplayTitle, animeFormatLabel } from '@/shared/ui/anime/anime-labels'
import { RatingBadge } from '@/shared/ui/anime/poster-badges'
import type { SwipeAnime } from './swipe-anime'
import { SwipeCardText } from './swipe-card-text'
import {
  prefersReducedMotion,
  type SwipeDirection,
  swipeConfig,
  useSwipeDrag,
} from './use-swipe-drag'

export interface SwipeCardProps {
  anime: SwipeAnime
  /** The direction in which the card flies off. Set by the deck; a swipe only requests it. */
  swipeDir: SwipeDirection | null
  disabled: boolean
  /** The meaning of a swipe to the right. */
  rightOverlayLabel: string
  /** Shows rating, format, synopsis and genres without being expanded. */
  isDetailed: boolean
  onSwipe: (direction: SwipeDirection) => void
  /**
   * Called when the exit animation finishes, also with reduced motion, where it lasts no time.
   */
  onExitComplete: () => void
}

export function SwipeCard(props: SwipeCardProps & { inert: boolean }) {
  const { anime, swipeDir, disabled, isDetailed, onSwipe, onExitComplete, inert } = props
  const [isExpanded, setExpanded] = useState(false)
  // `disabled` stops new drags and keeps a drag already under way from ending as a swipe.
  const drag = useSwipeDrag({ disabled, onCommit: onSwipe })
  return (
    <article
      {...drag}
      ref={useExitAnimation(swipeDir, onExitComplete)}
      className="poster swipe"
      data-leaving={swipeDir}
      data-expanded={isExpanded || undefined}
      inert={inert}
    >
      <AnimeImage
        className="cover"
        src={anime.image}
        dimensions={anime.image_dimensions}
        nativeWhenUnknown
        alt={animeDisplayTitle(anime)}
        sizes="(min-width: 30rem) 28rem, 92vw"
        draggable={false}
      />
      {(isDetailed || isExpanded) && <CardBadges {...anime} />}
      <SwipeLabel direction="right">{props.rightOverlayLabel}</SwipeLabel>
      <SwipeLabel direction="left">ПРОПУСК</SwipeLabel>
      <SwipeCardText
        anime={anime}
        isDetailed={isDetailed}
        isExpanded={isExpanded}
        onToggle={() => setExpanded((expanded) => !expanded)}
      />
    </article>
  )
}

/** The label that appears on a card while it is dragged. */
function SwipeLabel({ direction, children }: { direction: SwipeDirection; children: string }) {
  return (
    <div className="verdict" data-verdict={direction} aria-hidden="true">
      <b>{children}</b>
    </div>
  )
}

/**
 * Only null hides the rating, so a rating of 0 would still get its badge.
 */
function CardBadges({ rating, format }: Pick<SwipeAnime, 'rating' | 'format'>) {
  return (
    <div className="card-top">
      <div>{rating !== null && <RatingBadge rating={rating} />}</div>
      <div>
        {format && <span className="poster-badge uppercase">{animeFormatLabel(format)}</span>}
      </div>
    </div>
  )
}

/** Animates the card off the deck. Returns the card's ref. */
function useExitAnimation(direction: SwipeDirection | null, onComplete: () => void) {
  const card = useRef<HTMLElement>(null)
  // The effect depends on the direction alone. Reading the latest callback this way keeps a
  // rerender with a new function from restarting the animation halfway.
  const complete = useEffectEvent(onComplete)
  useEffect(() => {
    if (!direction || !card.current) return
    const isMotionReduced = prefersReducedMotion()
    const side = direction === 'left' ? -1 : 1
    const turn = side * swipeConfig.exitRotationDegrees
    // A swipe to the left gives `translateX(-100%) rotate(-25deg)`, one to the right the same with
    // positive signs. With reduced motion the card stays in place and disappears at once.
    const exitTransform = isMotionReduced ? 'none' : `translateX(${side * 100}%) rotate(${turn}deg)`
    const exit = card.current.animate(
      { transform: exitTransform, opacity: 0 },
      {
        duration: isMotionReduced ? 0 : swipeConfig.exitDurationSeconds * 1000,
        easing: 'ease-out',
        fill: 'forwards',
      },
    )
    // The forwards fill keeps the finished card invisible until the deck removes it or clears the
    // direction; otherwise it would flash back into place.
    exit.onfinish = () => complete()
    // Runs when the direction changes or the card is removed. Cancelling also lifts the forwards
    // fill, and an animation cancelled midway doesn't report completion.
    return () => exit.cancel()
  }, [direction])
  return card
}
