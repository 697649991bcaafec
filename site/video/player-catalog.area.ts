/*
 * Registers the routes with which the player first lists a title's releases and then, with an
 * episode's source token from that list, asks for the video itself.
 */
import {
  validatePlayerCatalog,
  validatePlayerSource,
} from '@/shared/contracts/player-catalog.contract'
import type { Area } from '../api'
import { catalog } from '../catalog/catalog'
import { playerCatalog, requireProvider } from './player-catalog'
import { playerSource } from './player-sources'

export const area: Area = (api) => {
  // An unknown provider is rejected before the title is looked up.
  api.on('get', '/anime/player', { response: validatePlayerCatalog }, ({ world, query }) => {
    const provider = requireProvider(query['provider'])
    const title = catalog(world).require(Number(query['anime_id']))
    return playerCatalog(world, title, provider)
  })

  api.on('get', '/anime/player/source', { response: validatePlayerSource }, ({ world, query }) =>
    playerSource(world, query['source_token'] ?? ''),
  )
}
