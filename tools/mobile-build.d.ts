declare module 'virtual:mobile-build' {
  /** As the build found them, unchecked. */
  export const updateSettings: unknown
  /** Null while developing: there is no build then. */
  export const buildRecord:
    | import('../src/shared/contracts/updates.contract').MobileBuildRecord
    | null
}
