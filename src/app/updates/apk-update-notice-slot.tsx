import { type ComponentType, useEffect, useState } from 'react'
import { errorName } from '@/shared/api/errors'
import { shellPlatform } from '@/shared/api/native-shell'

/** The Android app's offer of a newer version. Anywhere else there is nothing, and nothing is loaded. */
export function ApkUpdateNoticeSlot() {
  const [Notice, setNotice] = useState<ComponentType>()
  useEffect(() => {
    if (shellPlatform() !== 'android') return
    import('./native-apk-update-notice')
      .then(({ NativeApkUpdateNotice }) => setNotice(() => NativeApkUpdateNotice))
      .catch((error: unknown) => {
        console.error('App update notice failed to load', errorName(error))
      })
  }, [])
  return Notice && <Notice />
}
