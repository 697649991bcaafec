/** Undefined on the server, and in browsers without BroadcastChannel. */
export function openBroadcastChannel(name: string): BroadcastChannel | undefined {
  if (!globalThis.window || !globalThis.BroadcastChannel) return undefined
  try {
    return new BroadcastChannel(`vantik:${name}`)
  } catch {
    // Firefox throws when storage is blocked.
    return undefined
  }
}
