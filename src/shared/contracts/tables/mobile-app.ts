/** Constants of the Android app and its updates. Their origin and public key are environment variables. */
export const mobileApp = {
  appId: 'com.korvalint.vantik',
  updatePath: '/mobile-updates',
  channel: 'stable',
  /** Image folders that aren't part of the app's web bundle. The app loads them from the site. */
  externalAssetDirectories: ['genre-covers'],
  limits: {
    manifestBytes: 16_384,
    downloadBytes: 67_108_864,
    extractedBytes: 134_217_728,
    entries: 2048,
    downloadTimeoutMs: 120_000,
    manifestTimeoutMs: 10_000,
    readyTimeoutMs: 10_000,
    manifestValidityDays: 30,
  },
} as const
