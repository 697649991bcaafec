import { useEffect } from 'react'
import { shellPlatform } from '@/shared/api/native/platform'
import { loadScript } from '@/shared/ui/on-demand/load-script'

let pass: Promise<void> | undefined

async function updateWebBundle(): Promise<void> {
  const { LiveUpdate } = await loadScript(() => import('@/shared/api/native/capacitor-plugins'))
  // A bundle that never gets this far is taken back by the shell.
  await LiveUpdate.ready()
  const { checkForUpdate } = await loadScript(() => import('./check-for-update'))
  await checkForUpdate()
}

/** Looks once a page life for a newer web bundle; only the Android app has one. */
export function LiveUpdateTrigger() {
  useEffect(() => {
    if (shellPlatform() !== 'android') return
    pass ??= updateWebBundle()
    pass.catch((error: unknown) => {
      const reason = error instanceof Error ? error.message : 'Unknown updater error'
      console.warn('Mobile update was not installed:', reason)
    })
  }, [])
  return null
}
