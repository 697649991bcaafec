/*
 * Stores the player's DOM elements through callback refs, which React calls with the element on
 * mount and with null on unmount. The ref is current at once for handlers, while the state
 * triggers a render so that effects can attach to a new element.
 */
import { useCallback, useRef, useState } from 'react'

export type PlayerElements = ReturnType<typeof usePlayerElements>

/** The player's elements, as refs for event handlers and as state for effects. */
export function usePlayerElements() {
  const videoRef = useRef<HTMLVideoElement>(null)
  const containerRef = useRef<HTMLDialogElement>(null)
  const fullscreenRef = useRef<HTMLDivElement>(null)
  const [videoElement, setVideoElement] = useState<HTMLVideoElement | null>(null)
  const [containerElement, setContainerElement] = useState<HTMLDialogElement | null>(null)

  const mountVideo = useCallback((video: HTMLVideoElement | null) => {
    videoRef.current = video
    setVideoElement(video)
  }, [])
  const mountContainer = useCallback((container: HTMLDialogElement | null) => {
    containerRef.current = container
    setContainerElement(container)
  }, [])
  // Kept only as a ref, so mounting it causes no extra render.
  const mountFullscreen = useCallback((element: HTMLDivElement | null) => {
    fullscreenRef.current = element
  }, [])
  return {
    videoRef,
    containerRef,
    fullscreenRef,
    videoElement,
    containerElement,
    mountVideo,
    mountContainer,
    mountFullscreen,
  }
}
