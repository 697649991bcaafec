import { type PointerEvent, useRef } from 'react'

export type SwipeDirection = 'left' | 'right'

export const swipeConfig = {
  commitDistancePixels: 125,
  /** The ratio of the card's distance to the pointer's. */
  dragResistance: 0.8,
  dragRotationDegreesPerPixel: 0.05,
  exitRotationDegrees: 25,
  exitDurationSeconds: 0.4,
  returnDurationSeconds: 0.5,
  collapsedGenreCount: 3,
} as const

const { commitDistancePixels, dragResistance, dragRotationDegreesPerPixel, returnDurationSeconds } =
  swipeConfig

export function prefersReducedMotion(): boolean {
  return window.matchMedia('(prefers-reduced-motion: reduce)').matches
}

/** The pointer's distance from where it went down. */
interface Travel {
  x: number
  y: number
}

const isSideways = ({ x, y }: Travel) => Math.abs(x) > Math.abs(y)

/** Null if the gesture was no swipe. */
export function swipeDirectionOf(travel: Travel): SwipeDirection | null {
  if (!isSideways(travel) || Math.abs(travel.x) < commitDistancePixels) return null
  return travel.x < 0 ? 'left' : 'right'
}

const cardTravel = (travel: Travel) => (isSideways(travel) ? travel.x * dragResistance : 0)
const tilt = (pixels: number) => `${pixels * dragRotationDegreesPerPixel}deg`

const verdictsOf = (card: HTMLElement) => card.querySelectorAll<HTMLElement>('[data-verdict]')

/** Sets styles directly, because rendering on every pointer move would be too slow. */
function holdAt(card: HTMLElement, pixels: number): void {
  const progress = pixels / (commitDistancePixels * dragResistance)
  for (const verdict of verdictsOf(card)) {
    const share = verdict.dataset['verdict'] === 'right' ? progress : -progress
    verdict.style.opacity = share > 0 ? `${Math.min(share, 1)}` : ''
  }
  if (prefersReducedMotion()) return
  card.style.translate = `${pixels}px`
  card.style.rotate = tilt(pixels)
  card.style.scale = '1.01'
}

/** How long a swiped card stays in place before it returns, when the deck doesn't animate it off. */
const patienceMs = 400

function letGo(card: HTMLElement, pixels: number, isSwipe: boolean): void {
  const verdicts = [...verdictsOf(card)].filter(({ style }) => style.opacity !== '')
  const shares = verdicts.map(({ style }) => style.opacity)
  for (const { style } of verdicts) style.opacity = ''
  for (const property of ['translate', 'rotate', 'scale']) card.style.removeProperty(property)
  if (pixels === 0 || prefersReducedMotion()) return
  const wayBack = {
    duration: returnDurationSeconds * 1000,
    delay: isSwipe ? patienceMs : 0,
    fill: 'backwards',
    easing: 'ease-out',
  } as const
  // `transform` is free: dragging uses the individual properties, so the card can be caught while it returns.
  const pose = `translateX(${pixels}px) rotate(${tilt(pixels)})`
  card.animate({ transform: [pose, 'none'] }, wayBack)
  for (const [index, verdict] of verdicts.entries()) {
    verdict.animate({ opacity: [shares[index] ?? 0, 0] }, wayBack)
  }
}

const ownGestures = 'a, button, input, select, textarea, summary, [data-swipe-scroll]'

interface SwipeDragOptions {
  disabled: boolean
  onCommit: (direction: SwipeDirection) => void
}

/** Lets a card follow the pointer sideways. Returns the card's event handlers. */
export function useSwipeDrag({ disabled, onCommit }: SwipeDragOptions) {
  const start = useRef<{ pointer: number; x: number; y: number }>(null)

  function travelOf({ pointerId, clientX, clientY }: PointerEvent): Travel | null {
    if (start.current?.pointer !== pointerId) return null
    return { x: clientX - start.current.x, y: clientY - start.current.y }
  }
  function end(event: PointerEvent<HTMLElement>): void {
    const travel = travelOf(event)
    if (!travel) return
    start.current = null
    const direction = disabled || event.type !== 'pointerup' ? null : swipeDirectionOf(travel)
    letGo(event.currentTarget, cardTravel(travel), direction !== null)
    if (direction) onCommit(direction)
  }
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const { target, currentTarget: card, pointerId, clientX: x, clientY: y } = event
      if (!event.isPrimary || event.button !== 0 || disabled) return
      if (target instanceof Element && target.closest(ownGestures)) return
      start.current = { pointer: pointerId, x, y }
      card.setPointerCapture(pointerId)
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      const travel = travelOf(event)
      if (travel && !disabled) holdAt(event.currentTarget, cardTravel(travel))
    },
    onPointerUp: end,
    onPointerCancel: end,
    onLostPointerCapture: end,
  }
}
