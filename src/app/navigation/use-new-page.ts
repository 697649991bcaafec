import { type EffectCallback, useEffect, useEffectEvent, useRef } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** An effect that runs after a navigation to another page, but not after going back or forward. */
export function useNewPage(effect: EffectCallback): void {
  const { pathname } = useLocation()
  const navigation = useNavigationType()
  const previousPath = useRef(pathname)
  const runEffect = useEffectEvent(() => (navigation === 'POP' ? undefined : effect()))
  useEffect(() => {
    if (previousPath.current === pathname) return
    previousPath.current = pathname
    return runEffect()
  }, [pathname])
}
