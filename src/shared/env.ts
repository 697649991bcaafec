/** Settings of the build. An origin that isn't set is the page's own, so that one build runs anywhere. */
const env = import.meta.env

/** An address that others are made from. People end it with a slash or without. */
function base(name: string): string | undefined {
  return env[name]?.replace(/\/$/, '')
}

let requestOrigin = ''

/** On the server a page is rendered for the origin that asked for it. */
export function setRequestOrigin(origin: string): void {
  requestOrigin = origin
}

function pageOrigin(): string {
  return typeof location === 'undefined' ? requestOrigin : location.origin
}

export function siteOrigin(): string {
  return base('VITE_SITE_ORIGIN') ?? pageOrigin()
}

export function apiOrigin(): string {
  return base('VITE_API_ORIGIN') ?? pageOrigin()
}

/** Where live connections go: the API's host, by the protocol of sockets. */
export function realtimeOrigin(): string {
  const { protocol, host } = new URL(apiOrigin())
  if (protocol !== 'https:' && protocol !== 'http:') {
    throw new TypeError('Invalid API origin protocol')
  }
  return `${protocol.replace('http', 'ws')}//${host}`
}

/** Catalogue pictures that come in several widths are loaded from here, under `/t/p/`. */
export function tmdbImageOrigin(): string {
  return base('VITE_TMDB_IMAGE_ORIGIN') ?? pageOrigin()
}

/** The catalogue database's own picture host. Nothing is loaded from it: the API passes its pictures on. */
export function anilistImageOrigin(): string {
  return base('VITE_ANILIST_IMAGE_ORIGIN') ?? pageOrigin()
}

/** The public service that knows where openings and endings lie. The local site stands in for it. */
export function skipTimesBase(): string {
  return base('VITE_SKIP_TIMES_BASE') ?? `${pageOrigin()}/zadskip/v2`
}

/** The public database of titles, whose ids are the catalogue's own. Its pages lie under `/anime/`. */
export function zadListBase(): string {
  return base('VITE_ZADLIST_BASE') ?? `${pageOrigin()}/zadlist`
}

/** Where the main video provider says which files a video has. */
export function cdnvideohubOrigin(): string {
  return base('VITE_CDNVIDEOHUB_ORIGIN') ?? pageOrigin()
}

/** The outside scene search keeps its pictures and clips here, under `/image/` and `/video/`. */
export function sceneMediaOrigin(): string {
  return base('VITE_SCENE_MEDIA_ORIGIN') ?? pageOrigin()
}

/** Google's script by which browsers play on televisions. The local site's own knows one that only keeps time. */
export function castSdkUrl(): string {
  const address = new URL(env['VITE_CAST_SDK'] ?? `${pageOrigin()}/cast/sender.js`)
  address.searchParams.set('loadCastFramework', '1')
  return address.href
}

/** Where players of trailers and recordings are embedded from; the video's id follows. */
export const trailerEmbedBases = {
  youtube: `${base('VITE_YOUTUBE_EMBED_BASE') ?? '/embed'}/`,
  dailymotion: `${base('VITE_DAILYMOTION_EMBED_BASE') ?? '/embed/video'}/`,
}

export const supportEmail: string = env['VITE_SUPPORT_EMAIL'] ?? 'support@vantik.example'
