/** Reaches the site's other tabs under a name of its own. Undefined where there are none, as on the server. */
export function openBroadcastChannel(name: string): BroadcastChannel | undefined {
  if (!globalThis.window || !globalThis.BroadcastChannel) return undefined
  try {
    return new BroadcastChannel(`vantik:${name}`)
  } catch {
    // Firefox refuses it where it refuses the storage.
    return undefined
  }
}
