import { animeKeys } from '@/shared/api/query-keys'
import { trimText } from '@/shared/contracts/tables/text'
import { searchAnime } from '../catalog-api'
import { useTypedSearch } from './use-typed-search'

/** The titles for a text as it is typed. */
export function useAnimeSearch(typed: string) {
  const text = trimText(typed)
  return useTypedSearch({ text, queryKey: animeKeys.search(text), find: searchAnime })
}
