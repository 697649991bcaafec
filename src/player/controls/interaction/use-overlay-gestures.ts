import {
  type PointerEvent,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { isDismissPress } from '@/shared/ui/overlays/use-dismiss-on-outside-press'
import { playerSelectionKey } from '../../common/player-selection'
import { gestureConfig, tapZone } from './gesture-config'
import { type Tap, TapSequence } from './tap-sequence'
import { type FastForwardInput, useFastForwardHold } from './use-fast-forward-hold'
import { useLatest } from './use-latest'

type SurfaceEvent = PointerEvent<HTMLElement>

interface OverlayGesturesInput extends Omit<FastForwardInput, 'sourceKey' | 'onStarted'> {
  containerRef: RefObject<HTMLElement | null>
  handleMouseActivity: () => void
  toggleControls: () => void
  togglePlayback: () => void
  toggleFullscreen: () => void
  skip: (seconds: number) => void
  triggerSkipVisual: (direction: 'left' | 'right') => void
}

/** Handles taps, clicks and holds on the video. */
export function useOverlayGestures(input: OverlayGesturesInput) {
  const { currentSource, currentSourceId, videoElement, room } = input
  const latest = useLatest(input)
  const [taps] = useState(() => new TapSequence())
  const captured = useRef<{ pointerId: number; surface: HTMLElement; x: number; y: number }>(null)
  const sourceKey = room?.playbackSelection
    ? playerSelectionKey(room.playbackSelection)
    : currentSourceId
  const hold = useFastForwardHold({
    ...input,
    sourceKey,
    onStarted() {
      taps.clear()
      latest.current.handleMouseActivity()
    },
  })

  const actions = {
    single({ zone, pointerType }: Tap) {
      const { togglePlayback, toggleControls, handleMouseActivity } = latest.current
      if (pointerType !== 'mouse' && zone !== 'center') {
        toggleControls()
        return
      }
      togglePlayback()
      handleMouseActivity()
    },
    double({ zone, pointerType }: Tap) {
      const { toggleFullscreen, skip, triggerSkipVisual } = latest.current
      if (pointerType === 'mouse') toggleFullscreen()
      else if (zone !== 'center') {
        skip(zone === 'left' ? -gestureConfig.seekStepSeconds : gestureConfig.seekStepSeconds)
        triggerSkipVisual(zone)
      }
    },
  }

  function releasePointer(): void {
    const pointer = captured.current
    captured.current = null
    if (pointer?.surface.hasPointerCapture(pointer.pointerId)) {
      pointer.surface.releasePointerCapture(pointer.pointerId)
    }
  }

  function cancel(): void {
    taps.clear()
    releasePointer()
    hold.stop()
  }

  const isCaptured = ({ pointerId }: SurfaceEvent) => captured.current?.pointerId === pointerId

  const end = useEffectEvent(cancel)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another video ends the gesture
  useEffect(() => {
    const listening = new AbortController()
    const { signal } = listening
    window.addEventListener('blur', () => end(), { signal })
    document.addEventListener('visibilitychange', () => document.hidden && end(), { signal })
    return () => {
      listening.abort()
      end()
    }
  }, [currentSource, sourceKey, videoElement])

  return {
    isFastForwarding: hold.isFastForwarding,

    handleOverlayPointerDown(event: SurfaceEvent): void {
      if (!event.isPrimary) {
        cancel()
        return
      }
      if (event.button !== 0 || captured.current || isDismissPress(event.nativeEvent)) return
      const { currentTarget: surface, pointerId, clientX: x, clientY: y } = event
      surface.setPointerCapture(pointerId)
      captured.current = { pointerId, surface, x, y }
      hold.start()
    },

    handleOverlayPointerRelease(event: SurfaceEvent): void {
      if (!isCaptured(event)) return
      const wasHeld = hold.stop()
      releasePointer()
      const box = latest.current.containerRef.current?.getBoundingClientRect()
      if (wasHeld || !box?.width) return
      const zone = tapZone((event.clientX - box.left) / box.width)
      const tap = { zone, pointerType: event.pointerType, time: event.timeStamp }
      // In a room a click is delayed: the first half of a double click would pause the video for everybody.
      taps.add(tap, actions, latest.current.room !== undefined)
    },

    handleOverlayPointerCancel(event: SurfaceEvent): void {
      if (isCaptured(event)) cancel()
    },

    handleOverlayPointerMove(event: SurfaceEvent): void {
      const start = captured.current
      if (!start || !isCaptured(event)) return
      const { left, right, top, bottom } = event.currentTarget.getBoundingClientRect()
      const { clientX: x, clientY: y } = event
      const isOutside = x < left || x > right || y < top || y > bottom
      // A moving finger is a swipe, for instance to open Android's system bars. During a fast-forward it may move.
      const isSwipe =
        event.pointerType !== 'mouse' &&
        !hold.isFastForwarding &&
        Math.hypot(x - start.x, y - start.y) > gestureConfig.tapSlopPx
      if (isOutside || isSwipe) cancel()
    },

    /** Pointers were handled on release: this click comes from the keyboard. */
    handleOverlayClick({ detail }: { detail: number }): void {
      if (detail !== 0) return
      taps.clear()
      input.togglePlayback()
      input.handleMouseActivity()
    },
  }
}
