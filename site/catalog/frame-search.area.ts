/*
 * Passes the vector from a frame search request on to findScenes, along with the request's origin,
 * which the links in the results start with.
 */
import {
  validateFrameSearchRequest,
  validateFrameSearchResponse,
} from '@/shared/contracts/frame-search.contract'
import { ApiError, type Area } from '../api'
import { requireViewer } from '../people/accounts'
import { findScenes } from './frame-search'

export const area: Area = (api) => {
  const search = { body: validateFrameSearchRequest, response: validateFrameSearchResponse }
  api.on('post', '/me/frame-search', search, async (call) => {
    const { world, url, body } = call
    // A body that names a user other than the current viewer is refused before any search runs.
    if (body.user_id !== requireViewer(call).profile.id) {
      throw new ApiError(409, 'FRAME_SEARCH_OWNER_CHANGED')
    }
    return { error: '', result: await findScenes(world, url.origin, body.vector) }
  })
}
