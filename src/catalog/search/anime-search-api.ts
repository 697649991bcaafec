import { withoutToast } from '@/shared/api/call-options'
import { apiClient } from '@/shared/api/client'
import { animeKeys } from '@/shared/api/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { validateAnimeSearchQuery } from '@/shared/contracts/catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'
import { trimText } from '@/shared/contracts/tables/text'
import { requireAnimeList } from '../list-replies'
import { useDebouncedSearch } from './use-typed-search'

export async function searchAnime(text: string, signal?: AbortSignal): Promise<AnimeResponse[]> {
  const query = { q: trimText(text) }
  const { q } = requireValid(query, validateAnimeSearchQuery, 'Введите текст для поиска аниме')
  const path = `/anime/search?q=${encodeURIComponent(q)}`
  return requireAnimeList(await apiClient.get(path, withoutToast({ signal })))
}

/** The titles for a text as it is typed. */
export function useAnimeSearch(typed: string) {
  const text = trimText(typed)
  return useDebouncedSearch({ text, queryKey: animeKeys.search(text), find: searchAnime })
}
