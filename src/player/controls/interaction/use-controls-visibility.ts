import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { playerTimings } from '../../common/player-timings'

/** Hides the controls after a period of inactivity, unless playback is paused or a control is in use. */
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

  // Browsers keep the focus on newly hidden controls until the next frame, and those would swallow a key press.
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

/** Open menus and dragged sliders would disappear with the controls. While casting, there is nothing else to see. */
const keepsControlsVisible =
  '[aria-haspopup][aria-expanded="true"], .seek[data-held], [data-television]'
