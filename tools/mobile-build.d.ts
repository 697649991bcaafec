declare module 'virtual:mobile-build' {
  /** Not validated. */
  export const updateSettings: unknown
  /** Null in development. */
  export const buildRecord:
    | import('../src/shared/contracts/updates.contract').MobileBuildRecord
    | null
}
