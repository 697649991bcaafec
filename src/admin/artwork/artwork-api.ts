/*
 * Talks to the admin artwork endpoints and exposes the calls to components as query and mutation
 * hooks. A read passes its response through a contract guard before returning it, and structured
 * input is checked before the request is built. The hooks derive their keys from one prefix scoped
 * to the viewer, so cached artwork is kept apart per viewer and a save can refer to the whole
 * group through that prefix. The usual path is list, then entry, then the catalog of a binding,
 * and finally a save.
 */
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { adminKeys } from '@/shared/api/queries/query-keys'
import {
  type ArtworkBindingRequest,
  type ArtworkCatalogResponse,
  type ArtworkEntryPageResponse,
  type ArtworkEntryResponse,
  type ArtworkSearchQuery,
  type ArtworkSelectionRequest,
  isArtworkBindingRequest,
  isArtworkCatalogResponse,
  isArtworkEntryPage,
  isArtworkEntryResponse,
  isArtworkSearchQuery,
  isArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import type { SessionScope } from '@/shared/session/session-scope'
import { refetchOnOpen, useAdminPages, useAdminQuery } from '../admin-queries'
import { animeQueryKeys } from '../anime-query-keys'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'

/**
 * Leaves out the cursor because paging supplies it; a filter describes the whole list, not one
 * page of it.
 */
type ArtworkListFilter = Omit<ArtworkSearchQuery, 'after_id'>

/**
 * Common prefix of the keys below. The more specific keys must keep starting with it, or the
 * prefix passed by useArtworkSave no longer covers them.
 */
const allArtwork = (viewer: SessionScope) => [...adminKeys.viewer(viewer), 'artwork']

const artworkKeys = {
  all: allArtwork,
  list: (filter: ArtworkListFilter, viewer: SessionScope) => [
    ...allArtwork(viewer),
    'list',
    filter,
  ],
  entry: (animeId: number, viewer: SessionScope) => [...allArtwork(viewer), 'entry', animeId],
  // The binding is part of the key, so two seasons of one series are cached as separate catalogs.
  // A null binding still yields a valid key for the idle query.
  catalog: (animeId: number, binding: ArtworkBindingRequest | null, viewer: SessionScope) => [
    ...allArtwork(viewer),
    'catalog',
    animeId,
    binding,
  ],
}

export async function fetchArtworkEntries(
  search: ArtworkSearchQuery,
  signal: AbortSignal,
): Promise<ArtworkEntryPageResponse> {
  requireValid(search, isArtworkSearchQuery, 'Некорректные параметры поиска иллюстраций')
  const { after_id, limit, q, status, anime_id } = search
  const query = new URLSearchParams({ after_id: String(after_id), limit: String(limit), q })
  // Null filters are left out, since String(null) would send the literal text "null". By contrast,
  // q is sent even when it is empty.
  if (status !== null) query.append('status', status)
  if (anime_id !== null) query.append('anime_id', String(anime_id))
  return requireValid(
    await apiClient.get(`/admin/artwork?${query}`, withoutCache({ signal })),
    isArtworkEntryPage,
    'Некорректная страница иллюстраций',
  )
}

export function useArtworkList(filter: ArtworkListFilter) {
  return useAdminPages((viewer) => ({
    queryKey: artworkKeys.list(filter, viewer),
    // Joins the cursor to the fixed filter for one page. The cursor stays out of the query key, so
    // the pages of one filter belong to one query.
    fetchAfter: (after_id, signal) => fetchArtworkEntries({ ...filter, after_id }, signal),
    nextCursor: ({ next_cursor }) => next_cursor,
  }))
}

export async function fetchArtworkEntry(
  animeId: number,
  signal: AbortSignal,
): Promise<ArtworkEntryResponse> {
  const errorText = 'Некорректная запись иллюстраций'
  const response = await apiClient.get(`/admin/artwork/${animeId}`, withoutCache({ signal }))
  const entry = requireValid(response, isArtworkEntryResponse, errorText)
  // A well-formed response may still describe another title. If 12 was requested and the body says
  // 15, this throws instead of letting the entry be cached under the key for 12.
  if (entry.anime_id !== animeId) throw new TypeError(errorText)
  return entry
}

export function useArtworkEntry(animeId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: artworkKeys.entry(animeId, viewer),
    queryFn: ({ signal }) => fetchArtworkEntry(animeId, signal),
    ...refetchOnOpen,
  }))
}

/** The images that TMDB has for a film or a season, whether or not the title is bound to it yet. */
export async function fetchArtworkPreview(
  animeId: number,
  binding: ArtworkBindingRequest,
  signal: AbortSignal,
): Promise<ArtworkCatalogResponse> {
  requireValid(binding, isArtworkBindingRequest, 'Некорректная привязка иллюстраций')
  const { media_type, tmdb_id, season_number } = binding
  const query = new URLSearchParams({
    anime_id: String(animeId),
    media_type,
    tmdb_id: String(tmdb_id),
  })
  // Compares with null rather than testing truthiness, so season 0 is still sent as
  // season_number=0.
  if (season_number !== null) query.append('season_number', String(season_number))
  return requireValid(
    await apiClient.get(`/admin/artwork/preview?${query}`, withoutCache({ signal })),
    isArtworkCatalogResponse,
    'Некорректный каталог иллюстраций',
  )
}

/** Idle until the title is bound to a film or a season. */
export function useArtworkCatalog(animeId: number, binding: ArtworkBindingRequest | null) {
  return useAdminQuery((viewer) => ({
    queryKey: artworkKeys.catalog(animeId, binding, viewer),
    queryFn: ({ signal }) => {
      // Narrows the binding for the call below; with a null binding, enabled is false and the
      // query doesn't start by itself.
      if (!binding) throw new Error('Выберите фильм или сезон TMDB')
      return fetchArtworkPreview(animeId, binding, signal)
    },
    enabled: binding !== null,
  }))
}

export async function saveArtworkSelection(
  animeId: number,
  selection: ArtworkSelectionRequest,
  options?: ApiRequestOptions,
): Promise<void> {
  // The guard sees the selection before the PUT is issued, so the body is checked on this side as
  // well.
  requireValid(selection, isArtworkSelectionRequest, 'Некорректное изменение иллюстраций')
  await apiClient.empty('PUT', `/admin/artwork/${animeId}`, selection, withoutToast(options))
}

export function useArtworkSave(animeId: number) {
  const { viewer } = useAdminAccess()
  // Passes the artwork prefix and the anime keys as the data a save affects: lists, entries and
  // catalogs share that prefix, and anime data is cached under keys of its own.
  const { run, ...progress } = useAdminMutation(
    ['artwork', animeId],
    [artworkKeys.all(viewer), ...animeQueryKeys],
  )
  // The options come from run and must reach the request unchanged apart from withoutToast.
  // onSaved goes to run too, so the caller's follow-up is tied to this save and not to the hook.
  const save = (selection: ArtworkSelectionRequest, onSaved: () => void) =>
    run((options) => saveArtworkSelection(animeId, selection, options), onSaved)
  return { ...progress, save }
}

/**
 * Derived from the hook, so components that receive the save action as a prop follow changes to
 * its shape.
 */
export type ArtworkSave = ReturnType<typeof useArtworkSave>
