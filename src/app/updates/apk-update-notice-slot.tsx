/*
 * Renders the APK update notice through a dynamic import on Android and nothing elsewhere, so its
 * query isn't mounted there.
 */
import { shellPlatform } from '@/shared/api/native/platform'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'

const notice = onDemand(() => import('./native-apk-update-notice'))

/** Loaded only in the Android app. */
export function ApkUpdateNoticeSlot() {
  if (shellPlatform() !== 'android') return null
  return (
    <LazyPart code={notice}>{({ NativeApkUpdateNotice }) => <NativeApkUpdateNotice />}</LazyPart>
  )
}
