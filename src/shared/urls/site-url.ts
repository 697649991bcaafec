/**
 * The address of a path on the site. The path is put behind the origin as text: resolved as a link, one that
 * begins with two slashes would name another host.
 */
export function siteUrl(path: string, origin: string): string {
  return new URL(`${origin}/${path.replace(/^\/+/, '')}`).href
}
