import { useEffect, useState } from 'react'

/** iOS ignores volume changes by scripts: the value resets a moment later. */
export function useSettableVolume(): boolean {
  const [isSettable, setSettable] = useState(true)
  useEffect(() => {
    const probe = document.createElement('video')
    probe.volume = 0.5
    const timer = setTimeout(() => setSettable(probe.volume === 0.5))
    return () => clearTimeout(timer)
  }, [])
  return isSettable
}
