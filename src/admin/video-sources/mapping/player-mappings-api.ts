/*
 * Reads and saves the mapping rules of one catalogue and reads the source's own episode
 * coordinates, both as plain functions and as hooks. Every request builds its path through the
 * same ID check, and every response is validated before it is returned, so the interface works
 * only with data of the expected shape. The hooks add the viewer's cache keys, cancellation and
 * the progress of a save.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { adminKeys, animeKeys } from '@/shared/api/queries/query-keys'
import {
  isPlayerCatalogId,
  type PlayerCatalogCoordinateResponse,
  type PlayerCatalogCoordinatesResponse,
  type PlayerMappingResponse,
  type PlayerMappingUpdateRequest,
  type VideoCatalogProvider,
  validatePlayerCatalogCoordinates,
  validatePlayerMapping,
  validatePlayerMappingUpdate,
} from '@/shared/contracts/admin-video-sources.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { catalogCoordinatesConfig } from '@/shared/contracts/tables/catalog'
import { refetchOnOpen, useAdminQuery } from '../../admin-queries'
import { useAdminAccess } from '../../use-admin-access'
import { useAdminMutation } from '../../use-admin-mutation'

/**
 * Throws on an ID outside the allowed range, so inside the async functions below a bad ID becomes
 * a rejected promise and no request is sent.
 */
export function playerMappingPath(provider: VideoCatalogProvider, catalogId: number): string {
  requireValid(catalogId, isPlayerCatalogId, 'Некорректный ID каталога источника')
  return `/admin/player-mappings/${provider}/${catalogId}`
}

export async function fetchPlayerMapping(
  provider: VideoCatalogProvider,
  catalogId: number,
  signal: AbortSignal,
): Promise<PlayerMappingResponse> {
  const path = playerMappingPath(provider, catalogId)
  const response = await apiClient.get(path, withoutCache({ signal }))
  // A response of the wrong shape rejects here, and the query then reports it like a failed
  // request.
  return requireValid(response, validatePlayerMapping, 'Некорректные привязки каталога')
}

/**
 * The viewer is part of the key, so one viewer's cached rules aren't served to another.
 */
export function usePlayerMapping(provider: VideoCatalogProvider, catalogId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.playerMappings(provider, catalogId, viewer),
    queryFn: ({ signal }) => fetchPlayerMapping(provider, catalogId, signal),
    ...refetchOnOpen,
  }))
}

export async function fetchPlayerCatalogCoordinates(
  provider: VideoCatalogProvider,
  catalogId: number,
  signal: AbortSignal,
): Promise<PlayerCatalogCoordinatesResponse> {
  // Extends the checked path, so the ID rule holds for this request too.
  const path = `${playerMappingPath(provider, catalogId)}/coordinates`
  return requireDistinctCoordinates(await apiClient.get(path, withoutCache({ signal })))
}

/**
 * Builds a text that is equal for two coordinates exactly when their identity fields are. It
 * serves both the check for duplicates and the row keys of the episode table, so the two always
 * agree on what one episode is.
 */
export function coordinateIdentityKey(coordinate: PlayerCatalogCoordinateResponse): string {
  const { coordinateIdentityFields } = catalogCoordinatesConfig
  // JSON keeps null apart from the text "null" and keeps neighbouring fields from running
  // together, which simple joining wouldn't.
  return JSON.stringify(coordinateIdentityFields.map((field) => coordinate[field]))
}

/**
 * Accepts an unchecked response and returns it unchanged if its shape is right and no identity
 * occurs twice; otherwise it throws. An empty list passes.
 */
export function requireDistinctCoordinates(response: unknown): PlayerCatalogCoordinatesResponse {
  const coordinates = requireValid(
    response,
    validatePlayerCatalogCoordinates,
    'Некорректные координаты каталога',
  )
  const { items } = coordinates
  // The set drops repeated keys: four items with three distinct keys give 3 < 4, and the whole
  // response is refused rather than cut down.
  if (new Set(items.map(coordinateIdentityKey)).size < items.length) {
    throw new TypeError('Источник повторил координаты релиза')
  }
  return coordinates
}

export function usePlayerCatalogCoordinates(provider: VideoCatalogProvider, catalogId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: adminKeys.playerCoordinates(provider, catalogId, viewer),
    queryFn: ({ signal }) => fetchPlayerCatalogCoordinates(provider, catalogId, signal),
  }))
}

export async function savePlayerMapping(
  provider: VideoCatalogProvider,
  catalogId: number,
  request: PlayerMappingUpdateRequest,
  options?: ApiRequestOptions,
): Promise<PlayerMappingResponse> {
  // Runs before the path is built and before anything is sent: an empty text or revision 0 throws
  // here.
  requireValid(request, validatePlayerMappingUpdate, 'Некорректные правила каталога')
  const path = playerMappingPath(provider, catalogId)
  // No toast is asked for, as the editor shows the error text of a failed save next to its
  // buttons.
  const response = await apiClient.put(path, request, withoutToast(options))
  return requireValid(response, validatePlayerMapping, 'Некорректный результат сохранения привязок')
}

export function usePlayerMappingSave(provider: VideoCatalogProvider, catalogId: number) {
  const { viewer } = useAdminAccess()
  // Only the progress is passed on to callers; run stays inside, so a save can't bypass the checks
  // of savePlayerMapping. The keys listed second reach beyond this one mapping, to the viewer's
  // admin data and the player catalogues.
  const { run, ...progress } = useAdminMutation(
    ['player-mappings', provider, catalogId],
    [adminKeys.viewer(viewer), animeKeys.playerCatalogs],
  )
  const save = (request: PlayerMappingUpdateRequest, onSaved: () => void) =>
    run((options) => savePlayerMapping(provider, catalogId, request, options), onSaved)
  return { ...progress, save }
}

/**
 * Derived from the hook, so the editor's props follow any change in what the hook returns.
 */
export type PlayerMappingSave = ReturnType<typeof usePlayerMappingSave>
