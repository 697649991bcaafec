export const authConfig = {
  /** The `error` with which a failed sign-in returns to the sign-in page. */
  failureCode: 'auth_failed',
  /** Where a sign-in started in the Android app returns to. */
  nativeCallbackUri: 'com.korvalint.vantik://auth/callback',
  pkceEntropyBytes: 32,
} as const
