import { type ReactNode, useEffect, useEffectEvent } from 'react'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import type { SwipeAnime } from './swipe-anime'
import { SwipeCard, type SwipeCardProps } from './swipe-card'
import type { SwipeDirection } from './use-swipe-drag'
import './deck.css'

interface CardStackProps extends Omit<SwipeCardProps, 'anime'> {
  current: SwipeAnime | null
  /** Rendered below the top card, so that nothing has to load in between. */
  next: SwipeAnime | null
  /** Shown in place of a card, or over it. */
  children?: ReactNode
}

export function CardStack({ current, next, children, ...cardProps }: CardStackProps) {
  const { disabled, onSwipe } = cardProps
  useArrowKeys(current && !disabled ? onSwipe : null)
  return (
    <div className="pack">
      {[next, current].map(
        (anime) =>
          anime && (
            <SwipeCard
              key={anime.id}
              {...cardProps}
              anime={anime}
              swipeDir={anime === current ? cardProps.swipeDir : null}
              inert={anime !== current}
            />
          ),
      )}
      {children}
      <p role="status" className="sr-only">
        {current && animeDisplayTitle(current)}
      </p>
    </div>
  )
}

const arrows: Readonly<Record<string, SwipeDirection>> = { ArrowLeft: 'left', ArrowRight: 'right' }

/** The arrow keys swipe as well, unless the focus is in a field or outside the page. */
function useArrowKeys(onSwipe: ((direction: SwipeDirection) => void) | null): void {
  const handleKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const direction = arrows[event.key]
    const { target, repeat, altKey, ctrlKey, metaKey, shiftKey } = event
    if (!direction || repeat || altKey || ctrlKey || metaKey || shiftKey) return
    if (!(target instanceof Element) || target.matches('input')) return
    if (target === document.body || target.closest('main')) onSwipe?.(direction)
  })
  useEffect(() => {
    window.addEventListener('keydown', handleKeyDown)
    return () => window.removeEventListener('keydown', handleKeyDown)
  }, [])
}
