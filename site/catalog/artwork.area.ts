/*
 * Gives administrators a paged list of artwork entries, a preview of the pictures for a binding,
 * and reading and saving of a single entry. Each handler calls `requireAdministrator` before it
 * touches the artwork. Titles are looked up with hidden ones included, so their images can be
 * prepared too.
 */
import {
  isArtworkBindingRequest,
  isArtworkCatalogResponse,
  isArtworkEntryPage,
  isArtworkEntryResponse,
  isArtworkSearchQuery,
  isArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { type Area, withNumbers } from '../api'
import { requireAdministrator } from '../people/accounts'
import { adminTitlePage } from './admin-title-list'
import { artwork } from './artwork'
import { catalog } from './catalog'

export const area: Area = (api) => {
  const search = {
    query: isArtworkSearchQuery,
    // The contract sees null for an absent filter. The nulls come first because the parsed
    // parameters must overwrite them.
    readQuery: (parameters: URLSearchParams) => ({
      status: null,
      anime_id: null,
      ...withNumbers('after_id', 'limit', 'anime_id')(parameters),
    }),
    response: isArtworkEntryPage,
  }
  api.on('get', '/admin/artwork', search, (call) => {
    requireAdministrator(call)
    const entries = artwork(call.world)
    const { status, anime_id } = call.query
    const { titles, next } = adminTitlePage(
      call.world,
      call.query,
      ({ summary: { id } }) =>
        (anime_id === null || id === anime_id) &&
        (status === null || entries.entry(id).status === status),
    )
    // The cursor is the last id of this page, or null at the end; the client sends it back as
    // `after_id`.
    return { items: titles.map((title) => entries.read(title)), next_cursor: next }
  })

  const preview = {
    query: isArtworkBindingRequest,
    // An absent season stays null instead of becoming 0, which `Number(null)` would give; `2`
    // becomes the number 2.
    readQuery: (parameters: URLSearchParams) => {
      const season = parameters.get('season_number')
      return {
        media_type: parameters.get('media_type'),
        tmdb_id: Number(parameters.get('tmdb_id')),
        season_number: season && Number(season),
      }
    },
    response: isArtworkCatalogResponse,
  }
  api.on('get', '/admin/artwork/preview', preview, (call) => {
    requireAdministrator(call)
    return artwork(call.world).preview(call.query)
  })

  api.on('get', '/admin/artwork/:animeId', { response: isArtworkEntryResponse }, (call) => {
    requireAdministrator(call)
    const title = catalog(call.world).requireWithHidden(Number(call.params['animeId']))
    return artwork(call.world).read(title)
  })

  // There is no response contract, so a successful save answers 204.
  api.on('put', '/admin/artwork/:animeId', { body: isArtworkSelectionRequest }, (call) => {
    requireAdministrator(call)
    const title = catalog(call.world).requireWithHidden(Number(call.params['animeId']))
    artwork(call.world).save(title, call.body)
  })
}
