import { type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { getRemotePlayback } from '../../media/remote-playbacks'
import { playerTimings } from '../../terms/player-timings'

/** The controls go a while after the last movement, as long as something plays and none of them is in use. */
export function useControlsVisibility(
  isPlaying: boolean,
  containerRef: RefObject<HTMLElement | null>,
) {
  const [controlsVisible, setVisible] = useState(true)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const setControlsVisible = useCallback(
    (visible: boolean) => {
      if (visible || !needsControls(containerRef.current)) setVisible(visible)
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

/** An open menu would go with them; and while a television plays, they are all that there is to see. */
function needsControls(container: HTMLElement | null): boolean {
  const video = container?.querySelector('video')
  const menu = container?.querySelector('[aria-haspopup="menu"][aria-expanded="true"]')
  return menu != null || (video != null && getRemotePlayback(video) !== null)
}
