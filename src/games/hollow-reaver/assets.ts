declare global {
  /** Picture or music file → its address; the build writes both into the page. */
  var __VANTIK_GAME_ASSETS__: Record<string, string | undefined> | undefined
  /** Address of the module that holds the sound clips. */
  var __VANTIK_GAME_AUDIO__: string | undefined
}

export function assetAddress(name: string): string | undefined {
  const address = globalThis.__VANTIK_GAME_ASSETS__?.[name]
  return typeof address === 'string' ? address : undefined
}
