/** What the Android app and its updates agree on. Their origin and key are settings of the build. */
export const mobileApp = {
  appId: 'com.korvalint.vantik',
  updatePath: '/mobile-updates',
  channel: 'stable',
  /** Folders of pictures that the app's web bundle leaves out: inside the app they come from the site. */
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
