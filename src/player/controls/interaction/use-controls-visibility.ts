import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { playerTimings } from '../../shared/player-timings'

/** The controls go a while after the last movement, as long as something plays and none of them is in use. */
export function useControlsVisibility(
  isPlaying: boolean,
  containerRef: RefObject<HTMLElement | null>,
) {
  const [controlsVisible, setVisible] = useState(true)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const setControlsVisible = useCallback(
    (visible: boolean) => {
      if (visible || !containerRef.current?.querySelector(keepsControlsVisible)) setVisible(visible)
    },
    [containerRef],
  )
  const hideLater = useCallback(() => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setControlsVisible(false), playerTimings.controlsHideMs)
  }, [setControlsVisible])

  useEffect(() => {
    if (isPlaying) hideLater()
    else setVisible(true)
    return () => clearTimeout(timer.current)
  }, [isPlaying, hideLater])

  // The browser leaves the focus with hidden controls until its next picture, and they would swallow a key.
  useLayoutEffect(() => {
    const player = containerRef.current
    const focused = document.activeElement
    if (controlsVisible || !player?.contains(focused)) return
    if (focused?.closest('[inert]')) player.focus({ preventScroll: true })
  }, [controlsVisible, containerRef])

  function handleMouseActivity(): void {
    setVisible(true)
    if (isPlaying) hideLater()
  }

  function toggleControls(): void {
    if (!controlsVisible) {
      handleMouseActivity()
      return
    }
    clearTimeout(timer.current)
    setControlsVisible(false)
  }
  return { controlsVisible, setControlsVisible, handleMouseActivity, toggleControls }
}

/**
 * An open menu or list, or a slider that is held, would go with the controls. And while a television plays, they are all
 * that there is to see.
 */
const keepsControlsVisible =
  '[aria-haspopup][aria-expanded="true"], .seek[data-held], [data-television]'
