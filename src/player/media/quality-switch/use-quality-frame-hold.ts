/*
 * Copies the video's current picture to a canvas and keeps it there until the next source shows
 * its own picture at the wanted position. Starting a hold sets state, and an effect then watches
 * the element's binding and media events. The hold ends when the new source is ready, when the
 * episode or element changes, or on a failure.
 */
import { type RefObject, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { toastError } from '@/shared/api/errors/toast-error'
import type { PendingSeek } from '../../common/pending-seek'
import type { MediaBinding } from '../../common/player-media'
import { getMediaBinding, subscribeMediaBinding } from '../media-bindings'
import { getRemotePlayback } from '../remote-playbacks'

interface QualityFrameHold {
  sourceId: string
  video: HTMLVideoElement
  /** The binding at the time of the capture. */
  binding: MediaBinding
  /** Where the new quality will continue. */
  time: number
  duration: number
}

interface QualityFrameHoldInput {
  videoRef: RefObject<HTMLVideoElement | null>
  pendingSeekRef: PendingSeek
  /** Of the current episode. */
  sourceId: string | undefined
  failed: boolean
}

/** Shows the last frame while the same episode loads in another quality. */
export function useQualityFrameHold(input: QualityFrameHoldInput) {
  const { videoRef, pendingSeekRef, sourceId, failed } = input
  const [hold, setHold] = useState<QualityFrameHold | null>(null)
  const canvasRef = useRef<HTMLCanvasElement>(null)

  // Kept stable because the effect below depends on it; a new function on each render would
  // restart the watching.
  const clear = useCallback(() => {
    setHold(null)
    if (canvasRef.current) {
      // Releases the canvas's memory.
      Object.assign(canvasRef.current, { hidden: true, width: 0, height: 0 })
    }
  }, [])

  /** Returns false when the quality can't be changed. */
  function begin(): boolean {
    const video = videoRef.current
    const canvas = canvasRef.current
    // Here the change goes ahead without a held frame.
    if (!video || !canvas || !sourceId || getRemotePlayback(video)) return true
    // A second change during a hold keeps the first picture, since the element may already be
    // empty or back at 0.
    const held = hold?.sourceId === sourceId && hold.video === video ? hold : null
    const binding = getMediaBinding(video) ?? held?.binding
    if (binding?.sourceId !== sourceId) return true
    if (held) {
      // Storing the latest binding makes the release wait for one that is newer than this change.
      setHold({ ...held, binding })
      return true
    }
    if (!showsFrame(video)) return true
    try {
      paintFrame(video, canvas)
    } catch (error) {
      clear()
      toastError(error)
      return false
    }
    const { currentTime: time, duration } = video
    setHold({ sourceId, video, binding, time, duration })
    return true
  }

  /** Seeks while the frame is shown. Returns the new position. */
  function seek(position: number): number {
    if (!hold) return position
    // At its very end the video would start over.
    const time = Math.max(Math.min(position, hold.duration - 1), 0)
    // For a duration of 1400, a position of 1500 becomes 1399; a negative one becomes 0.
    pendingSeekRef.resumeAt(time)
    setHold({ ...hold, time })
    return time
  }

  const release = useEffectEvent((held: QualityFrameHold) => {
    const binding = getMediaBinding(held.video)
    // The old source may still be showing a picture, so the binding has to differ from the
    // captured one. The pending seek has to be done too, or the frame would give way to a picture
    // from the wrong position.
    const isReady =
      binding !== null &&
      binding !== held.binding &&
      binding.sourceId === held.sourceId &&
      pendingSeekRef.current === null &&
      showsFrame(held.video)
    if (isReady) clear()
  })
  useEffect(() => {
    if (!hold) return
    const { video } = hold
    if (hold.sourceId !== sourceId || video !== videoRef.current || failed) {
      clear()
      return
    }
    const watching = new AbortController()
    let planned = 0
    const check = () => {
      // Several events in a row lead to a single check, in the next animation frame.
      cancelAnimationFrame(planned)
      planned = requestAnimationFrame(() => release(hold))
    }
    const unsubscribe = subscribeMediaBinding(video, check)
    for (const event of ['seeked', 'canplay', 'loadeddata']) {
      video.addEventListener(event, check, { signal: watching.signal })
    }
    // Each change of the hold, such as a seek, ends this watch and starts another with the new
    // values.
    return () => {
      watching.abort()
      unsubscribe()
      cancelAnimationFrame(planned)
    }
  }, [hold, sourceId, failed, videoRef, clear])

  // Hides an outdated hold already in this render, before the effect clears it.
  const frame = hold?.sourceId === sourceId && !failed ? hold : null
  return { frame, canvasRef, begin, seek, clear }
}

function showsFrame({ seeking, readyState }: HTMLVideoElement): boolean {
  return !seeking && readyState >= HTMLMediaElement.HAVE_CURRENT_DATA
}

function paintFrame(video: HTMLVideoElement, canvas: HTMLCanvasElement): void {
  // Setting the size also erases a canvas, so it has to come before drawing.
  canvas.width = video.videoWidth
  canvas.height = video.videoHeight
  const context = canvas.getContext('2d')
  if (!context) throw new Error('Cannot retain the current video frame')
  context.drawImage(video, 0, 0)
  canvas.hidden = false
}
