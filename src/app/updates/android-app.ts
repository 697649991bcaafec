/*
 * Builds the addresses of the APK and its release metadata from the configured update origin.
 */
import { mobileUpdateSettings } from './update-settings'

const downloads = `${mobileUpdateSettings.origin}/downloads`

/** The Android app's download. */
export const androidApp = {
  version: '1.1.3',
  downloadUrl: `${downloads}/Vantik.apk`,
  updateMetadataUrl: `${downloads}/android/direct.json`,
} as const
