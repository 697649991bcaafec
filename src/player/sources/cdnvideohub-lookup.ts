/*
 * Asks the provider for a video and turns the answer into a list of MP4 sources. The request goes
 * through `fetchOutsideJson`, then the known quality fields are read in table order, which makes
 * the result run from best to worst. Failures become a `PlayerSourceError` whose kind tells a
 * network, HTTP, payload or empty result apart. An abort is passed on as the signal's own reason,
 * so that a cancelled lookup isn't taken for a failed one.
 */
import { cdnvideohubOrigin } from '@/shared/env'
import { PlayerSourceError } from '../common/player-failure'
import type { PlayerMediaSource } from '../common/player-media'

/** The fields of the provider's response, from the highest quality down. */
const cdnvideohubQualityFields = [
  ['mpeg4kUrl', '2160'],
  ['mpeg2kUrl', '2048'],
  ['mpegQhdUrl', '1440'],
  ['mpegFullHdUrl', '1080'],
  ['mpegHighUrl', '720'],
  ['mpegMediumUrl', '480'],
  ['mpegLowUrl', '360'],
  ['mpegLowestUrl', '240'],
  ['mpegTinyUrl', '144'],
] as const

const stage = 'source_lookup'

/** Fetches the video's files directly from the provider. */
export async function lookupCdnvideohubVideo(
  videoId: string,
  signal: AbortSignal,
): Promise<PlayerMediaSource[]> {
  const url = `${cdnvideohubOrigin()}/api/v1/player/sv/video/${videoId}`
  const response = await fetchOutsideJson(url, signal)
  const files = isRecord(response) ? response['sources'] : null
  if (!isRecord(files)) throw new PlayerSourceError({ stage, kind: 'payload' })
  const found = cdnvideohubQualityFields.flatMap(([field, quality]): PlayerMediaSource[] => {
    // A missing, null or empty field means that this quality doesn't exist. Any other value must
    // be a valid URL, or the whole lookup fails.
    const src = files[field] ?? ''
    return src === '' ? [] : [{ quality, src: requireVideoUrl(src), format: 'mp4', hls: null }]
  })
  // The answer was well formed but had no file in a known field, hence a different kind from
  // `payload`.
  if (found.length === 0) throw new PlayerSourceError({ stage, kind: 'empty' })
  return found
}

/** Without credentials or cache. */
async function fetchOutsideJson(url: string, signal: AbortSignal): Promise<unknown> {
  const response = await fetch(url, { signal, credentials: 'omit', cache: 'no-store' }).catch(
    (cause) => {
      // An abort rejects the fetch too, so it has to be ruled out before the cause is called a
      // network error.
      signal.throwIfAborted()
      throw new PlayerSourceError({ stage, kind: 'network' }, cause)
    },
  )
  signal.throwIfAborted()
  if (!response.ok) throw new PlayerSourceError({ stage, kind: 'http', status: response.status })
  const body: unknown = await response.json().catch((cause) => {
    signal.throwIfAborted()
    // `json()` rejects with a SyntaxError for malformed JSON; other errors mean that the body
    // couldn't be read to its end.
    const kind = cause instanceof SyntaxError ? 'payload' : 'network'
    throw new PlayerSourceError({ stage, kind }, cause)
  })
  signal.throwIfAborted()
  return body
}

/**
 * Null and arrays also have the type "object", so both are excluded by hand.
 */
function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

function requireVideoUrl(value: unknown): string {
  try {
    // `new URL` throws on relative or malformed addresses. That and the error for other protocols
    // end in the same catch, as `payload`.
    if (typeof value === 'string' && new URL(value).protocol === 'https:') return value
    throw new TypeError('Invalid video URL')
  } catch (cause) {
    throw new PlayerSourceError({ stage, kind: 'payload' }, cause)
  }
}
