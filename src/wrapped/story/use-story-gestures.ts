import { type PointerEvent, useRef } from 'react'

export const storyGestureConfig = {
  navigationDistancePixels: 50,
  closeDistancePixels: 90,
  previousZoneFraction: 0.35,
} as const

const { navigationDistancePixels, closeDistancePixels, previousZoneFraction } = storyGestureConfig

/** A shorter movement is a tap. */
const tapSlopPixels = 10
/** A longer press pauses to read, and doesn't change the slide. */
const longestTapMs = 500

export type StoryAction = 'previous' | 'next' | 'close'

/** Null if the movement was no swipe. */
export function swipeAction(x: number, y: number): StoryAction | null {
  const [dx, dy] = [Math.abs(x), Math.abs(y)]
  if (y > closeDistancePixels && y > dx) return 'close'
  if (dx <= navigationDistancePixels || dx <= dy) return null
  return x < 0 ? 'next' : 'previous'
}

/** `position` is between 0 (the left edge) and 1 (the right edge). */
export function tapAction(position: number): StoryAction {
  return position < previousZoneFraction ? 'previous' : 'next'
}

const interactiveElements = 'a, button, summary, [data-story-scroll]'

/** Taps and swipes that change the slide. Returns the event handlers. */
export function useStoryGestures(onAction: (action: StoryAction) => void) {
  const press = useRef<{ pointer: number; x: number; y: number; time: number }>(null)

  return {
    onPointerDownCapture(event: PointerEvent<HTMLElement>) {
      const { target, currentTarget: viewer, pointerId, clientX: x, clientY: y } = event
      if (!event.isPrimary || event.button !== 0) return
      press.current = null
      if (target instanceof Element && target.closest(interactiveElements)) return
      press.current = { pointer: pointerId, x, y, time: event.timeStamp }
      viewer.setPointerCapture(pointerId)
    },
    onPointerUp(event: PointerEvent<HTMLElement>) {
      const { currentTarget: viewer, pointerId, clientX, clientY, timeStamp } = event
      if (press.current?.pointer !== pointerId) return
      const { x, y, time } = press.current
      press.current = null
      const [dx, dy] = [clientX - x, clientY - y]
      if (Math.hypot(dx, dy) >= tapSlopPixels) {
        const action = swipeAction(dx, dy)
        if (action) onAction(action)
      } else if (timeStamp - time < longestTapMs) {
        const { left, width } = viewer.getBoundingClientRect()
        onAction(tapAction((clientX - left) / width))
      }
    },
    onPointerCancel() {
      press.current = null
    },
  }
}
