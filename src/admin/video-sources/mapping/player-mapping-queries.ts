/*
 * Binds the requests for one catalogue's mapping and coordinates to the admin query and mutation
 * hooks. Reads are keyed by provider, catalogue and viewer, so each combination has its own cache
 * entry, and the save exposes its progress next to a single save function.
 */
import { adminKeys, animeKeys } from '@/shared/api/query-keys'
import type {
  PlayerMappingUpdateRequest,
  VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { readAtEachOpening, useAdminQuery } from '../../admin-queries'
import { useAdminAccess } from '../../use-admin-access'
import { useAdminMutation } from '../../use-admin-mutation'
import {
  fetchPlayerCatalogCoordinates,
  fetchPlayerMapping,
  savePlayerMapping,
} from './player-mappings-api'

export function usePlayerMapping(provider: VideoCatalogProvider, catalogId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.playerMappings(provider, catalogId, viewer),
    // Passing on the signal lets the query cancel a request whose result is no longer needed.
    queryFn: ({ signal }) => fetchPlayerMapping(provider, catalogId, signal),
    ...readAtEachOpening,
  }))
}

/**
 * Unlike the mapping query, this one adds no options of its own about reading again at each
 * opening.
 */
export function usePlayerCatalogCoordinates(provider: VideoCatalogProvider, catalogId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.playerCoordinates(provider, catalogId, viewer),
    queryFn: ({ signal }) => fetchPlayerCatalogCoordinates(provider, catalogId, signal),
  }))
}

export function usePlayerMappingSave(provider: VideoCatalogProvider, catalogId: number) {
  const { viewer } = useAdminAccess()
  const { run, ...progress } = useAdminMutation(
    ['player-mappings', provider, catalogId],
    [adminKeys.viewer(viewer), animeKeys.playerCatalogs],
  )
  // The options come from the mutation for each run and must reach the request; onSaved goes to
  // the mutation, not to the request.
  const save = (request: PlayerMappingUpdateRequest, onSaved: () => void) =>
    run((options) => savePlayerMapping(provider, catalogId, request, options), onSaved)
  return { ...progress, save }
}

export type PlayerMappingSave = ReturnType<typeof usePlayerMappingSave>
