/*
 * Connects the player's two requests to the functions that answer them: one for the releases of a
 * title from a provider, one for the video behind a source token.
 */
import {
  validatePlayerCatalog,
  validatePlayerSource,
} from '@/shared/contracts/player-catalog.contract'
import type { Area } from '../api'
import { catalogue } from '../catalogue/catalogue'
import { playerCatalogue, requireProvider } from './player-catalogue'
import { playerSource } from './player-sources'

export const area: Area = (api) => {
  api.on('get', '/anime/player', { reply: validatePlayerCatalog }, ({ world, query }) => {
    const provider = requireProvider(query['provider'])
    const title = catalogue(world).require(Number(query['anime_id']))
    return playerCatalogue(world, title, provider)
  })

  // A missing token is passed on as empty text, which names no provider and so fails with 422.
  api.on('get', '/anime/player/source', { reply: validatePlayerSource }, ({ world, query }) =>
    playerSource(world, query['source_token'] ?? ''),
  )
}
