import { useQueryClient } from '@tanstack/react-query'
import { addCustomListEntry } from '@/catalog/custom-lists/custom-list-api'
import { upsertAnimeListEntry } from '@/catalog/library/library-api'
import { invalidateAnimeList, invalidateCustomLists } from '@/shared/api/queries/invalidation-rules'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

export type PersistChoice = (
  anime: AnimeResponse,
  status: AnimeListStatus,
  signal: AbortSignal,
) => Promise<void>

/**
 * Writes a choice into the list. Unlike the commands of the lists' own pages it doesn't wait until the list has
 * been read again: the card would hang in the air all that time.
 */
export function useSwipePersist(listId: string | null): PersistChoice {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  return async ({ id: anilist_id }, status, signal) => {
    requireSessionUser(session)
    if (listId === null) {
      try {
        await upsertAnimeListEntry({ anilist_id, status }, { signal })
      } finally {
        void invalidateAnimeList(queryClient)
      }
    } else if (status !== 'skipped') {
      try {
        await addCustomListEntry(listId, { anilist_id }, { signal })
      } finally {
        void invalidateCustomLists(queryClient)
      }
    }
  }
}
