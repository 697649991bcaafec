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
interface Offset {
  x: number
  y: number
}

const isSideways = ({ x, y }: Offset) => Math.abs(x) > Math.abs(y)

/** Null if the gesture was no swipe. */
export function swipeDirectionOf(offset: Offset): SwipeDirection | null {
  if (!isSideways(offset) || Math.abs(offset.x) < commitDistancePixels) return null
  return offset.x < 0 ? 'left' : 'right'
}

const cardOffset = (offset: Offset) => (isSideways(offset) ? offset.x * dragResistance : 0)
const tilt = (pixels: number) => `${pixels * dragRotationDegreesPerPixel}deg`

const labelsOf = (card: HTMLElement) => card.querySelectorAll<HTMLElement>('[data-verdict]')

/** Sets styles directly, because rendering on every pointer move would be too slow. */
function dragTo(card: HTMLElement, pixels: number): void {
  const progress = pixels / (commitDistancePixels * dragResistance)
  for (const label of labelsOf(card)) {
    const labelProgress = label.dataset['verdict'] === 'right' ? progress : -progress
    label.style.opacity = labelProgress > 0 ? `${Math.min(labelProgress, 1)}` : ''
  }
  if (prefersReducedMotion()) return
  card.style.translate = `${pixels}px`
  card.style.rotate = tilt(pixels)
  card.style.scale = '1.01'
}

/** How long a swiped card stays in place before it returns, when the deck doesn't animate it off. */
const returnDelayMs = 400

function release(card: HTMLElement, pixels: number, isSwipe: boolean): void {
  const labels = [...labelsOf(card)].filter(({ style }) => style.opacity !== '')
  const opacities = labels.map(({ style }) => style.opacity)
  for (const { style } of labels) style.opacity = ''
  for (const property of ['translate', 'rotate', 'scale']) card.style.removeProperty(property)
  if (pixels === 0 || prefersReducedMotion()) return
  const returnAnimation = {
    duration: returnDurationSeconds * 1000,
    delay: isSwipe ? returnDelayMs : 0,
    fill: 'backwards',
    easing: 'ease-out',
  } as const
  // `transform` is free: dragging uses the individual properties, so the card can be caught while it returns.
  const draggedTransform = `translateX(${pixels}px) rotate(${tilt(pixels)})`
  card.animate({ transform: [draggedTransform, 'none'] }, returnAnimation)
  for (const [index, label] of labels.entries()) {
    label.animate({ opacity: [opacities[index] ?? 0, 0] }, returnAnimation)
  }
}

const interactiveElements = 'a, button, input, select, textarea, summary, [data-swipe-scroll]'

interface SwipeDragOptions {
  disabled: boolean
  onCommit: (direction: SwipeDirection) => void
}

/** Lets a card follow the pointer sideways. Returns the card's event handlers. */
export function useSwipeDrag({ disabled, onCommit }: SwipeDragOptions) {
  const start = useRef<{ pointer: number; x: number; y: number }>(null)

  function offsetOf({ pointerId, clientX, clientY }: PointerEvent): Offset | null {
    if (start.current?.pointer !== pointerId) return null
    return { x: clientX - start.current.x, y: clientY - start.current.y }
  }
  function end(event: PointerEvent<HTMLElement>): void {
    const offset = offsetOf(event)
    if (!offset) return
    start.current = null
    const direction = disabled || event.type !== 'pointerup' ? null : swipeDirectionOf(offset)
    release(event.currentTarget, cardOffset(offset), direction !== null)
    if (direction) onCommit(direction)
  }
  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const { target, currentTarget: card, pointerId, clientX: x, clientY: y } = event
      if (!event.isPrimary || event.button !== 0 || disabled) return
      if (target instanceof Element && target.closest(interactiveElements)) return
      start.current = { pointer: pointerId, x, y }
      card.setPointerCapture(pointerId)
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      const offset = offsetOf(event)
      if (offset && !disabled) dragTo(event.currentTarget, cardOffset(offset))
    },
    onPointerUp: end,
    onPointerCancel: end,
    onLostPointerCapture: end,
  }
}
