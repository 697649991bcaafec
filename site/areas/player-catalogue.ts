/*
 * Returns the player catalogue of one title for the provider named in the query.
 */
import {
  type PlayerProvider,
  validatePlayerCatalog,
} from '@/shared/contracts/player-catalog.contract'
import { type Area, Refusal } from '../api'
import { catalogue } from '../catalogue'
import { playerCatalogue } from '../player-catalogue'

const providers: PlayerProvider[] = ['cdnvideohub', 'kodik']

export const area: Area = (api) => {
  api.on('get', '/anime/player', { reply: validatePlayerCatalog }, ({ world, query }) => {
    // Comparing with the known names also narrows the string to `PlayerProvider`. An absent or
    // unknown provider is refused before the title is looked up.
    const provider = providers.find((known) => known === query['provider'])
    if (!provider) throw new Refusal(422, 'VALIDATION_ERROR')
    return playerCatalogue(catalogue(world).require(Number(query['anime_id'])), provider)
  })
}
