import { shellPlatform } from '@/shared/api/native/platform'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

const notice = onDemand(() => import('./native-apk-update-notice'))

/** The Android app's offer of a newer version. Anywhere else there is nothing, and nothing is loaded. */
export function ApkUpdateNoticeSlot() {
  if (shellPlatform() !== 'android') return null
  return (
    <LazyPart code={notice}>{({ NativeApkUpdateNotice }) => <NativeApkUpdateNotice />}</LazyPart>
  )
}
