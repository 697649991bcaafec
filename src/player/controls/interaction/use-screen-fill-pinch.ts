import { type TouchEvent, useEffect, useRef } from 'react'
import type { MediaBinding } from '../../common/player-media'
import { getMediaBinding, useMediaBinding } from '../../media/media-bindings'

interface ScreenFillPinchInput {
  enabled: boolean
  video: HTMLVideoElement | null
  filled: boolean
  onFilledChange: (filled: boolean) => void
  onActivity: () => void
}

interface Pinch {
  binding: MediaBinding
  fingers: readonly [number, number]
  startDistance: number
  startScale: number
  /** The scale at which the video fills the screen. */
  fillFactor: number
}

type SurfaceTouch = TouchEvent<HTMLElement>

/** Pinching switches between filling the screen and fitting into it. */
export function useScreenFillPinch(input: ScreenFillPinchInput) {
  const { enabled, video, filled, onFilledChange, onActivity } = input
  const pinch = useRef<Pinch>(null)
  const binding = useMediaBinding(video)
  const cancelPinch = () => {
    pinch.current = null
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another video ends the gesture
  useEffect(() => {
    if (!enabled || !video) return
    const listening = new AbortController()
    const { signal } = listening
    window.addEventListener('blur', cancelPinch, { signal })
    window.addEventListener('resize', cancelPinch, { signal })
    video.addEventListener('resize', cancelPinch, { signal })
    document.addEventListener('visibilitychange', () => document.hidden && cancelPinch(), {
      signal,
    })
    return () => {
      listening.abort()
      cancelPinch()
    }
  }, [enabled, video, binding])

  return {
    start({ touches, currentTarget: surface }: SurfaceTouch): void {
      cancelPinch()
      const [one, other] = Array.from(touches)
      if (!enabled || !video || !binding || !one || !other || touches.length > 2) return
      const fillFactor = measureFillFactor(video, surface)
      if (!Number.isFinite(fillFactor) || fillFactor <= 1) return
      pinch.current = {
        binding,
        fingers: [one.identifier, other.identifier],
        startDistance: distanceOf(one, other),
        startScale: filled ? fillFactor : 1,
        fillFactor,
      }
      onActivity()
    },

    move({ touches }: SurfaceTouch): void {
      const gesture = pinch.current
      if (!gesture) return
      const [one, other] = gesture.fingers.map((id) =>
        Array.from(touches).find(({ identifier }) => identifier === id),
      )
      const isActive = enabled && video && getMediaBinding(video) === gesture.binding
      if (!isActive || touches.length !== 2 || !one || !other) {
        cancelPinch()
        return
      }
      const scale = (gesture.startScale * distanceOf(one, other)) / gesture.startDistance
      const next = scale >= gesture.fillFactor || (scale > 1 && filled)
      if (next === filled) return
      onFilledChange(next)
      onActivity()
    },

    end: cancelPinch,
    cancel: cancelPinch,
  }
}

type TouchPoint = Pick<Touch, 'clientX' | 'clientY'>

function distanceOf(one: TouchPoint, other: TouchPoint): number {
  return Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY)
}

function measureFillFactor(video: HTMLVideoElement, surface: HTMLElement): number {
  const { videoWidth, videoHeight } = video
  const fitted = surface.getBoundingClientRect()
  const screen = surface.closest('dialog')?.getBoundingClientRect()
  if (!screen) return Number.NaN
  const fit = Math.min(fitted.width / videoWidth, fitted.height / videoHeight)
  const fill = Math.max(screen.width / videoWidth, screen.height / videoHeight)
  return fill / fit
}
