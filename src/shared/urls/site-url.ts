/** `new URL(path, origin)` would take a path that starts with two slashes for another host. */
export function siteUrl(path: string, origin: string): string {
  return new URL(`${origin}/${path.replace(/^\/+/, '')}`).href
}
