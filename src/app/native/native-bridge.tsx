/*
 * Loads the shell's event handling on mount, only inside the native app, and gives it two ways to
 * navigate. Unmounting aborts the signal that ends it.
 */
import { useEffect, useEffectEvent } from 'react'
import { useNavigate } from 'react-router'
import { toastError } from '@/shared/api/errors/toast-error'
import { isNativeShell } from '@/shared/api/native/platform'
import { loadScript } from '@/shared/ui/on-demand/load-script'

/** Connects the native app's events to the page. Does nothing in a browser or inside Telegram. */
export function NativeBridge() {
  const navigate = useNavigate()
  // An effect event sees the latest `navigate`, so the effect below needs no dependencies and
  // registers its handlers once.
  const replacePage = useEffectEvent((path: string) => {
    navigate(path, { replace: true })
  })
  const goBack = useEffectEvent(() => {
    navigate(-1)
  })
  useEffect(() => {
    if (!isNativeShell()) return
    // Created before the import, so that unmounting during the load also counts.
    const unmounted = new AbortController()
    loadScript(() => import('./shell-events'))
      .then(({ handleShellEvents }) => handleShellEvents({ replacePage, goBack }, unmounted.signal))
      .catch(toastError)
    return () => unmounted.abort()
  }, [])
  return null
}
