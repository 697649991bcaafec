/*
 * Wraps the artwork requests in hooks that add viewer-scoped cache keys, paging and save progress.
 * Components call the hooks, which delegate fetching and validation to the API functions. Reads
 * and the save share one key prefix, which ties a save to the cached lists, entries and catalogs.
 */
import { adminKeys } from '@/shared/api/query-keys'
import type {
  ArtworkBindingRequest,
  ArtworkSearchQuery,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import type { SessionScope } from '@/shared/session/session-scope'
import { readAtEachOpening, useAdminPages, useAdminQuery } from '../admin-queries'
import { titleQueries } from '../title-queries'
import { useAdminAccess } from '../use-admin-access'
import { useAdminMutation } from '../use-admin-mutation'
import {
  fetchArtworkEntries,
  fetchArtworkEntry,
  fetchArtworkPreview,
  saveArtworkSelection,
} from './artwork-api'

type ArtworkListFilter = Omit<ArtworkSearchQuery, 'after_id'>

/**
 * Starts with the viewer's own key, so results loaded in one session scope aren't looked up under
 * another.
 */
const allArtwork = (viewer: SessionScope) => [...adminKeys.viewer(viewer), 'artwork']

const artworkKeys = {
  all: allArtwork,
  // The filter object is a key part, so changing a filter field selects another cached list.
  list: (filter: ArtworkListFilter, viewer: SessionScope) => [
    ...allArtwork(viewer),
    'list',
    filter,
  ],
  entry: (animeId: number, viewer: SessionScope) => [...allArtwork(viewer), 'entry', animeId],
  catalog: (animeId: number, binding: ArtworkBindingRequest | null, viewer: SessionScope) => [
    ...allArtwork(viewer),
    'catalog',
    animeId,
    binding,
  ],
}

export function useArtworkList(filter: ArtworkListFilter) {
  return useAdminPages((viewer) => ({
    queryKey: artworkKeys.list(filter, viewer),
    // Adds the cursor last, on top of a filter whose type has no after_id.
    readAfter: (after_id, signal) => fetchArtworkEntries({ ...filter, after_id }, signal),
    nextCursor: ({ next_cursor }) => next_cursor,
  }))
}

export function useArtworkEntry(animeId: number) {
  return useAdminQuery((viewer) => ({
    queryKey: artworkKeys.entry(animeId, viewer),
    queryFn: ({ signal }) => fetchArtworkEntry(animeId, signal),
    ...readAtEachOpening,
  }))
}

/** Reads nothing until the title is bound to a film or a season. */
export function useArtworkCatalog(animeId: number, binding: ArtworkBindingRequest | null) {
  return useAdminQuery((viewer) => ({
    queryKey: artworkKeys.catalog(animeId, binding, viewer),
    // The check satisfies the type of fetchArtworkPreview and turns a run without a binding into a
    // readable error.
    queryFn: ({ signal }) => {
      if (!binding) throw new Error('Выберите фильм или сезон TMDB')
      return fetchArtworkPreview(animeId, binding, signal)
    },
    enabled: binding !== null,
  }))
}

export function useArtworkSave(animeId: number) {
  const { viewer } = useAdminAccess()
  // Separates run from the progress fields, so callers get save in its place and can't start the
  // mutation with another request. The first argument includes the title's id, which tells saves
  // of different titles apart.
  const { run, ...progress } = useAdminMutation(
    ['artwork', animeId],
    [artworkKeys.all(viewer), ...titleQueries],
  )
  // Only the selection and the callback vary per call; the title is fixed when the hook is called.
  const save = (selection: ArtworkSelectionRequest, onSaved: () => void) =>
    run((options) => saveArtworkSelection(animeId, selection, options), onSaved)
  return { ...progress, save }
}

export type ArtworkSave = ReturnType<typeof useArtworkSave>
