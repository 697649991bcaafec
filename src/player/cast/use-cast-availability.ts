import { useEffect, useReducer, useState } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { isNativeShell } from '@/shared/api/native/platform'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { toastNotLoaded } from '@/shared/ui/on-demand/on-demand'
import type { CastAdapter } from './cast-adapter'
import { loadCastSdk } from './web/load-cast-sdk'

interface CastSearch {
  status: 'loading' | 'found' | 'unsupported' | 'error'
  adapter: CastAdapter | null
}

const searching: CastSearch = { status: 'loading', adapter: null }
const unsupported: CastSearch = { status: 'unsupported', adapter: null }

/** Finds the Google Cast adapter: the Android app's plugin or the browser's SDK. */
export function useCastAvailability(enabled: boolean) {
  const [{ status, adapter }, setSearch] = useState(searching)
  const [attempt, retry] = useReducer((count: number) => count + 1, 0)

  useEffect(() => {
    if (!enabled) return
    let isCancelled = false
    const update = (search: CastSearch) => isCancelled || setSearch(search)
    update(searching)
    findCastAdapter().then(update, (error: unknown) => {
      console.error('Google Cast initialization failed', errorName(error))
      update({ status: 'error', adapter: null })
      // The viewer has pressed the button to retry.
      if (attempt > 0 && !isCancelled) toastNotLoaded(error)
    })
    return () => {
      isCancelled = true
    }
  }, [enabled, attempt])

  const isInBrowser = enabled && !isNativeShell()
  return {
    adapter: enabled ? adapter : null,
    /** Only browsers load an SDK; the Android app brings its own plugin. */
    loading: isInBrowser && status === 'loading',
    error: isInBrowser && status === 'error',
    retry,
    native: isNativeShell() && adapter !== null,
  }
}

/**
 * Wraps the adapter in an object: the native plugin's proxy has every method, even `then`, and would be awaited as a
 * promise.
 */
async function findCastAdapter(): Promise<CastSearch> {
  if (isNativeShell()) {
    const shell = await loadScript(() => import('@/shared/api/native/capacitor-plugins'))
    if (!shell.isNativeCastAvailable()) return unsupported
    return { status: 'found', adapter: shell.NativeCast as CastAdapter }
  }
  if (!(await loadCastSdk())) return unsupported
  const { webCastAdapter } = await loadScript(() => import('./web/web-cast-adapter'))
  return { status: 'found', adapter: webCastAdapter }
}
