/*
 * Sends a frame descriptor to the scene search and returns the one match worth showing. The
 * request is validated before anything is sent and the response before any match is read, and only
 * then is the best match chosen.
 */
import { ApiProtocolError } from '@/shared/api/errors/api-errors'
import { apiClient } from '@/shared/api/http/api-client'
import { withoutCache } from '@/shared/api/http/request-options'
import {
  type FrameSearchMatchResponse,
  type FrameSearchRequest,
  type FrameSearchResponse,
  validateFrameSearchRequest,
  validateFrameSearchResponse,
} from '@/shared/contracts/frame-search.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { sceneMediaOrigin } from '@/shared/env'

/** The most similar scene, or null. */
export async function searchFrame(
  request: FrameSearchRequest,
  signal: AbortSignal,
): Promise<FrameSearchMatchResponse | null> {
  const body = requireValid(request, validateFrameSearchRequest, 'Invalid frame search request')
  const response = await apiClient.post('/me/frame-search', body, withoutCache({ signal }))
  // A single bad match is enough to reject the whole response.
  if (!isFrameSearchResponse(response)) {
    throw new ApiProtocolError(200, new TypeError('Invalid frame search response'))
  }
  return bestMatch(response.result)
}

function isFrameSearchResponse(response: unknown): response is FrameSearchResponse {
  return validateFrameSearchResponse(response) && response.result.every(hasKnownMedia)
}

/** Media is only loaded from the scene search's own origin. */
function hasKnownMedia({ image, video }: FrameSearchMatchResponse): boolean {
  const origin = sceneMediaOrigin()
  // The slash after the origin matters: without it, a longer host name that begins with the same
  // text would match too.
  return image.startsWith(`${origin}/image/`) && video.startsWith(`${origin}/video/`)
}

function bestMatch(matches: readonly FrameSearchMatchResponse[]): FrameSearchMatchResponse | null {
  let best: FrameSearchMatchResponse | null = null
  for (const match of matches) {
    if (match.anilist.isAdult) continue
    // Strictly greater, so the earliest of equal matches is kept: 0.4, 0.9, 0.9 gives the second.
    if (!best || match.similarity > best.similarity) best = match
  }
  return best
}
