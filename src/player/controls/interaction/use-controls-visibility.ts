import { type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { playerTimings } from '../../player-timings'

/** The controls go a while after the last movement, as long as something plays and no menu is open. */
export function useControlsVisibility(
  isPlaying: boolean,
  containerRef: RefObject<HTMLElement | null>,
) {
  const [controlsVisible, setVisible] = useState(true)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const setControlsVisible = useCallback(
    (visible: boolean) => {
      if (visible || !hasOpenMenu(containerRef.current)) setVisible(visible)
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

function hasOpenMenu(container: HTMLElement | null): boolean {
  return container?.querySelector('[aria-haspopup="menu"][aria-expanded="true"]') != null
}
