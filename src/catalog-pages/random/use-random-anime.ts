import { useQuery } from '@tanstack/react-query'
import { fetchRandomAnime } from '@/catalog/title-api'
import { animeKeys } from '@/shared/api/query-keys'

/** A title drawn by chance. It stays until the viewer draws again, and is forgotten when they leave. */
export function useRandomAnime(genre: string | null, started: boolean) {
  return useQuery({
    queryKey: animeKeys.random(genre),
    queryFn: ({ signal }) => fetchRandomAnime(genre, signal),
    enabled: started,
    staleTime: 'static',
    gcTime: 0,
  })
}
