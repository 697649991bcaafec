/*
 * Sends a title search to the server and wraps it in a debounced hook. The text is trimmed and
 * validated before the request, and the reply is checked as a list of titles before it is
 * returned.
 */
import { apiClient } from '@/shared/api/http/api-client'
import { withoutToast } from '@/shared/api/http/request-options'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { validateAnimeSearchQuery } from '@/shared/contracts/catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { trimText } from '@/shared/contracts/tables/text'
import { requireAnimeList } from '../api/anime-list-responses'
import { useDebouncedSearch } from './use-debounced-search'

export async function searchAnime(text: string, signal?: AbortSignal): Promise<AnimeResponse[]> {
  const query = { q: trimText(text) }
  const { q } = requireValid(query, validateAnimeSearchQuery, 'Введите текст для поиска аниме')
  const path = `/anime/search?q=${encodeURIComponent(q)}`
  return requireAnimeList(await apiClient.get(path, withoutToast({ signal })))
}

export function useAnimeSearch(typed: string) {
  // Trimmed before it becomes part of the key, so "abc" and "abc " count as the same search.
  const text = trimText(typed)
  return useDebouncedSearch({ text, queryKey: animeKeys.search(text), find: searchAnime })
}
