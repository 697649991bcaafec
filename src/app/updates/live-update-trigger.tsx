import { useEffect } from 'react'
import { shellPlatform } from '@/shared/api/native/platform'
import { loadScript } from '@/shared/ui/on-demand/load-script'

let update: Promise<void> | undefined

async function updateWebBundle(): Promise<void> {
  const { LiveUpdate } = await loadScript(() => import('@/shared/api/native/capacitor-plugins'))
  // The shell rolls back a bundle that doesn't report this in time.
  await LiveUpdate.ready()
  const { checkForUpdate } = await loadScript(() => import('./check-for-update'))
  await checkForUpdate()
}

/** In the Android app, checks for a newer web bundle once per page load. */
export function LiveUpdateTrigger() {
  useEffect(() => {
    if (shellPlatform() !== 'android') return
    update ??= updateWebBundle()
    update.catch((error: unknown) => {
      const reason = error instanceof Error ? error.message : 'Unknown updater error'
      console.warn('Mobile update was not installed:', reason)
    })
  }, [])
  return null
}
