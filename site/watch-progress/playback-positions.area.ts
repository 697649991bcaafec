/*
 * Registers the routes for a viewer's playback positions: the history, the removal of a title from
 * it, the positions of one title and the saving of a position. All of them require a viewer and
 * work on that viewer's positions. Writes also carry the user id that the client believes is
 * signed in.
 */
import {
  validatePlaybackHistory,
  validatePlaybackHistoryRemoval,
  validatePlaybackPosition,
  validatePlaybackPositionSave,
  validatePlaybackPositions,
} from '@/shared/contracts/playback-positions.contract'
import { ApiError, type Area } from '../api'
import { catalog } from '../catalog/catalog'
import { requireViewer } from '../people/accounts'
import { requireProvider } from '../video/player-catalog'
import { playbackPositions, savePosition } from './playback-positions'

export const area: Area = (api) => {
  api.on('get', '/me/playback-positions/history', { response: validatePlaybackHistory }, (call) => {
    const { world } = call
    const positions = playbackPositions(world, requireViewer(call).profile.id)
    // Each title appears at most once, with the first position of its list. It is skipped if that
    // one is finished or the catalog has no summary for it. The newest update comes first.
    return [...positions]
      .flatMap(([animeId, [playback]]) => {
        const anime = catalog(world).summary(animeId)
        return anime && playback && !playback.position.is_finished ? [{ anime, playback }] : []
      })
      .sort(
        (one, other) => Date.parse(other.playback.updated_at) - Date.parse(one.playback.updated_at),
      )
  })

  api.on(
    'delete',
    '/me/playback-positions/history/:animeId',
    { body: validatePlaybackHistoryRemoval },
    (call) => {
      const viewer = requireViewer(call)
      const { user_id, provider, revision } = call.body
      // The account may have changed since the page was loaded. The 409 keeps the request from
      // touching the positions of another user.
      if (user_id !== viewer.profile.id) throw new ApiError(409, 'PLAYBACK_POSITION_OWNER_CHANGED')
      const positions = playbackPositions(call.world, user_id)
      const animeId = Number(call.params['animeId'])
      const saved = positions.get(animeId)?.find((position) => position.provider === provider)
      if (!saved) throw new ApiError(404, 'NOT_FOUND')
      // A different revision means that the position was saved again after the client read it, so
      // the removal is refused.
      if (saved.revision !== revision) throw new ApiError(409, 'PLAYBACK_POSITION_CONFLICT')
      // This removes the title's positions for all providers, although only the named provider's
      // revision was compared.
      positions.delete(animeId)
    },
  )

  api.on(
    'get',
    '/me/playback-positions/:animeId',
    { response: validatePlaybackPositions },
    (call) => {
      const positions = playbackPositions(call.world, requireViewer(call).profile.id)
      // A title without saved positions gives an empty list, not a 404.
      return positions.get(Number(call.params['animeId'])) ?? []
    },
  )

  const saveRoute = { body: validatePlaybackPositionSave, response: validatePlaybackPosition }
  api.on('put', '/me/playback-positions/:animeId/:provider', saveRoute, (call) => {
    const { world, params, body } = call
    if (body.user_id !== requireViewer(call).profile.id) {
      throw new ApiError(409, 'PLAYBACK_POSITION_OWNER_CHANGED')
    }
    // Title and provider are both checked before anything is saved.
    const { summary } = catalog(world).require(Number(params['animeId']))
    return savePosition(world, summary.id, requireProvider(params['provider']), body)
  })
}
