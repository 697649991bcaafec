// Environment variables of the build. Missing origins default to the page's own, so that one build runs anywhere.

const env = import.meta.env

/** Accepts URLs with and without a slash at the end. */
function baseUrl(name: string): string | undefined {
  return env[name]?.replace(/\/$/, '')
}

let requestOrigin = ''

/** Server rendering uses the origin of the request. */
export function setRequestOrigin(origin: string): void {
  requestOrigin = origin
}

function pageOrigin(): string {
  return typeof location === 'undefined' ? requestOrigin : location.origin
}

export function siteOrigin(): string {
  return baseUrl('VITE_SITE_ORIGIN') ?? pageOrigin()
}

export function apiOrigin(): string {
  return baseUrl('VITE_API_ORIGIN') ?? pageOrigin()
}

/** The API's origin for WebSockets. */
export function realtimeOrigin(): string {
  const { protocol, host } = new URL(apiOrigin())
  if (protocol !== 'https:' && protocol !== 'http:') {
    throw new TypeError('Invalid API origin protocol')
  }
  return `${protocol.replace('http', 'ws')}//${host}`
}

/** TMDB's image service, with several widths of each image under `/t/p/`. */
export function tmdbImageOrigin(): string {
  return baseUrl('VITE_TMDB_IMAGE_ORIGIN') ?? pageOrigin()
}

/** The original host of catalogue images. They are loaded through the API instead. */
export function anilistImageOrigin(): string {
  return baseUrl('VITE_ANILIST_IMAGE_ORIGIN') ?? pageOrigin()
}

/** An external service for the times of openings and endings. The local site mocks it. */
export function skipTimesBase(): string {
  return baseUrl('VITE_SKIP_TIMES_BASE') ?? `${pageOrigin()}/zadskip/v2`
}

/** An external title database with the same ids as the catalogue. Its pages are under `/anime/`. */
export function zadListBase(): string {
  return baseUrl('VITE_ZADLIST_BASE') ?? `${pageOrigin()}/zadlist`
}

/** The main video provider's API, which returns the files of a video. */
export function cdnvideohubOrigin(): string {
  return baseUrl('VITE_CDNVIDEOHUB_ORIGIN') ?? pageOrigin()
}

/** The external scene search serves its images and clips under `/image/` and `/video/`. */
export function sceneMediaOrigin(): string {
  return baseUrl('VITE_SCENE_MEDIA_ORIGIN') ?? pageOrigin()
}

/** Google's Cast SDK. The local site has a mock of it, with a fake device. */
export function castSdkUrl(): string {
  const url = new URL(env['VITE_CAST_SDK'] ?? `${pageOrigin()}/cast/sender.js`)
  url.searchParams.set('loadCastFramework', '1')
  return url.href
}

/** Embedded players of trailers and recordings. Append the video's id. */
export const trailerEmbedBases = {
  youtube: `${baseUrl('VITE_YOUTUBE_EMBED_BASE') ?? '/embed'}/`,
  dailymotion: `${baseUrl('VITE_DAILYMOTION_EMBED_BASE') ?? '/embed/video'}/`,
}

export const supportEmail: string = env['VITE_SUPPORT_EMAIL'] ?? 'support@vantik.example'
