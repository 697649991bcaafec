/** Reaches the site's other tabs under a name of its own. Undefined where there are none, as on the server. */
export function openTabChannel(name: string): BroadcastChannel | undefined {
  if (!globalThis.document || !globalThis.BroadcastChannel) return undefined
  return new BroadcastChannel(`vantik:${name}`)
}
