import { type EffectCallback, useEffect, useEffectEvent, useRef } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** Acts when a link has led to another page. Going back and forward, viewers find their place as they left it. */
export function useNewPage(act: EffectCallback): void {
  const { pathname } = useLocation()
  const navigation = useNavigationType()
  const shown = useRef(pathname)
  const arrive = useEffectEvent(() => (navigation === 'POP' ? undefined : act()))
  useEffect(() => {
    if (shown.current === pathname) return
    shown.current = pathname
    return arrive()
  }, [pathname])
}
