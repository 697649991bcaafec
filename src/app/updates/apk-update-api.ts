/*
 * Decides whether the site has a newer APK than the installed app and opens its download. The
 * installation is read and validated first, then the release metadata is fetched and must name the
 * same app. The hook runs this check as a cached query on Android only.
 */
import { useQuery } from '@tanstack/react-query'
import { fetchPublicJson } from '@/shared/api/http/fetch-public-json'
import { NativeAppUpdate } from '@/shared/api/native/capacitor-plugins'
import { openInAppBrowser } from '@/shared/api/native/in-app-browser'
import { shellPlatform } from '@/shared/api/native/platform'
import { nativeUpdateKeys } from '@/shared/api/queries/query-keys'
import {
  type AndroidReleaseMetadata,
  isAndroidInstallation,
  isAndroidReleaseMetadata,
} from '@/shared/contracts/updates.contract'
import { androidApp } from './android-app'
import { mobileUpdateSettings } from './update-settings'

/** The published version of the app if it is newer than the installed one. */
export async function fetchApkUpdate(signal: AbortSignal): Promise<AndroidReleaseMetadata | null> {
  const installed = await NativeAppUpdate.getInstallation()
  // getInstallation takes no signal, so a cancelled check stops here before it requests anything.
  signal.throwIfAborted()
  if (!isAndroidInstallation(installed) || installed.appId !== mobileUpdateSettings.appId) {
    throw new TypeError('Invalid Android installation metadata')
  }
  const { manifestBytes, manifestTimeoutMs } = mobileUpdateSettings.limits
  const limits = { maxBytes: manifestBytes, timeoutMs: manifestTimeoutMs }
  const release = await fetchPublicJson(androidApp.updateMetadataUrl, limits, signal)
  signal.throwIfAborted()
  // No published file means no offer, not an error.
  if (release === null) return null
  if (!isAndroidReleaseMetadata(release) || release.appId !== installed.appId) {
    throw new TypeError('Invalid Android release metadata')
  }
  // Codes are compared, not names: 13 over 12 is offered, an equal code is not.
  return release.versionCode > installed.versionCode ? release : null
}

export function useApkUpdate() {
  return useQuery({
    queryKey: nativeUpdateKeys.apk,
    queryFn: ({ signal }) => fetchApkUpdate(signal),
    enabled: shellPlatform() === 'android',
    refetchOnWindowFocus: true,
  })
}

export async function openApkDownload(signal: AbortSignal): Promise<void> {
  signal.throwIfAborted()
  await openInAppBrowser(androidApp.downloadUrl)
  // An abort while the browser was opening still rejects, though the page may already be showing.
  signal.throwIfAborted()
}
