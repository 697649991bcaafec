/*
 * Lets administrators audit the video catalogs attached to titles and edit how their episodes are
 * mapped. The list narrows the sources by title and provider, audits what is left, then filters by
 * status and cuts a page. The other routes address one source by provider and id, and reach it
 * through a shared helper that also checks the caller's rights.
 */
import {
  isPlayerCatalogAuditPage,
  isPlayerCatalogAuditQuery,
  validatePlayerCatalogCoordinates,
  validatePlayerMapping,
  validatePlayerMappingUpdate,
} from '@/shared/contracts/admin-video-sources.contract'
import { type Area, type Call, withNumbers } from '../api'
import { searchTitles } from '../catalog/search'
import { requireAdministrator } from '../people/accounts'
import { auditSources, sourceVideos } from '../video/source-audits'
import { catalogOf, episodeMappings, requireSource, titleSources } from '../video/source-catalogs'

/**
 * Checks rights before looking the source up, so other callers can't learn which sources exist.
 * Handlers that use it need no check of their own.
 */
function requireNamedSource(call: Call<unknown, unknown>) {
  requireAdministrator(call)
  const { provider = '', id = '' } = call.params
  return requireSource(call.world, provider, id)
}

export const area: Area = (api) => {
  const { world } = api

  const search = {
    query: isPlayerCatalogAuditQuery,
    readQuery: (parameters: URLSearchParams) => ({
      provider: null,
      status: null,
      q: '',
      ...withNumbers('after_id', 'limit')(parameters),
    }),
    response: isPlayerCatalogAuditPage,
  }
  api.on('get', '/admin/player-catalogs', search, (call) => {
    requireAdministrator(call)
    const { after_id, limit, provider, status, q } = call.query
    const all = titleSources(world)
    // An empty `q` stays an empty string and switches this filter off. A search that finds nothing
    // gives an empty set, which is truthy, so no source matches.
    const titles =
      q &&
      new Set(
        searchTitles(
          all.map(({ title }) => title),
          q,
        ),
      )
    // Provider and title are known without an audit, so filtering by them first saves work.
    const matching = all.filter(
      (source) =>
        (!titles || titles.has(source.title)) &&
        (provider === null || provider === catalogOf(source).provider),
    )
    // Status exists only once a source is audited, so it is filtered here. Sorting by id has to
    // come before the cut, as the last id on a page is where the next one begins.
    const audits = auditSources(world, matching)
      .filter((audit) => audit.id > after_id && (status === null || audit.status === status))
      .sort((one, other) => one.id - other.id)
    // With a limit of 2 and audits 3, 5 and 9, the first page holds 3 and 5 and points to 5. The
    // next holds only 9 and returns null, meaning the end.
    const items = audits.slice(0, limit)
    return { items, next_after_id: audits.length > limit ? (items.at(-1)?.id ?? null) : null }
  })

  const path = '/admin/player-mappings/:provider/:id'
  // Reads the rules at the time of the call, so after a save it returns the new revision and text.
  const mappingOf = (source: ReturnType<typeof requireSource>) => {
    const { provider, id } = catalogOf(source)
    const { revision, text } = episodeMappings(world).rules(source)
    return { revision, provider, catalog_id: Number(id), mappings_json: text }
  }
  api.on('get', path, { response: validatePlayerMapping }, (call) =>
    mappingOf(requireNamedSource(call)),
  )

  const updateRoute = { body: validatePlayerMappingUpdate, response: validatePlayerMapping }
  api.on('put', path, updateRoute, (call) => {
    const source = requireNamedSource(call)
    // Must come before `mappingOf`, or the answer would carry the previous revision.
    episodeMappings(world).save(source, call.body)
    return mappingOf(source)
  })

  const coordinates = { response: validatePlayerCatalogCoordinates }
  api.on('get', `${path}/coordinates`, coordinates, (call) => ({
    items: sourceVideos(requireNamedSource(call)),
  }))
}
