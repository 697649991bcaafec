/*
 * Registers the public routes for browsing streamers and the administrators' routes for editing
 * them. Both work on the same per-world state; the public ones leave out archives of hidden
 * titles, while the administrators' detail page includes them. Each administrator handler checks
 * the role before it touches the state.
 */
import {
  isStreamerDraft,
  isStreamerRevision,
  isStreamerSummary,
  isStreamerUpdateRequest,
} from '@/shared/contracts/streamer-drafts.contract'
import {
  isRecordingMediaSource,
  isStreamerDetail,
  isStreamerDirectory,
} from '@/shared/contracts/streamers.contract'
import { type Area, withNumbers } from '../api'
import { requireAdministrator } from '../people/accounts'
import { recordingFile, streamers } from './streamers'

export const area: Area = (api) => {
  api.on('get', '/streamers', { response: isStreamerDirectory }, ({ world }) => ({
    items: streamers(world).directory(),
  }))

  api.on('get', '/streamers/:id', { response: isStreamerDetail }, ({ world, params }) =>
    streamers(world).require(params['id']),
  )

  // The address in the query must be one of this streamer's stored recordings, otherwise the
  // answer is 404.
  api.on(
    'get',
    '/streamers/:id/recording-source',
    { response: isRecordingMediaSource },
    ({ world, params, query }) => ({
      url: recordingFile(streamers(world).require(params['id']), query['url']),
    }),
  )

  api.on('get', '/admin/streamers', { response: isStreamerDirectory }, (call) => {
    requireAdministrator(call)
    return { items: streamers(call.world).directory() }
  })

  api.on('get', '/admin/streamers/:id', { response: isStreamerDetail }, (call) => {
    requireAdministrator(call)
    return streamers(call.world).requireWithHidden(call.params['id'])
  })

  const createRoute = { body: isStreamerDraft, response: isStreamerSummary }
  api.on('post', '/admin/streamers', { ...createRoute, status: 201 }, (call) => {
    requireAdministrator(call)
    return streamers(call.world).create(call.body)
  })

  api.on('put', '/admin/streamers/:id', { body: isStreamerUpdateRequest }, (call) => {
    requireAdministrator(call)
    // The revision is the one the edit was based on, not part of the draft, so it is split off and
    // passed separately.
    const { revision, ...draft } = call.body
    streamers(call.world).replace(call.params['id'] ?? '', revision, draft)
  })

  // The revision comes as query text and is converted to a number, because it is compared strictly
  // with the stored one.
  const deleteRoute = { query: isStreamerRevision, readQuery: withNumbers('revision') }
  api.on('delete', '/admin/streamers/:id', deleteRoute, (call) => {
    requireAdministrator(call)
    streamers(call.world).delete(call.params['id'] ?? '', call.query.revision)
  })
}
