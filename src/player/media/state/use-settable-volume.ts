import { useEffect, useState } from 'react'

/** iPhones and iPads leave the volume to their own keys: what a page sets springs back in the next moment. */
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
