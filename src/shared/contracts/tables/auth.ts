export const authConfig = {
  /** The `error` parameter of the sign-in page after a failed sign-in. */
  failureCode: 'auth_failed',
  /** The deep link that returns to the Android app after a sign-in. */
  nativeCallbackUri: 'com.korvalint.vantik://auth/callback',
  pkceEntropyBytes: 32,
} as const
