/*
 * Writes a choice to the library or to one custom list, then starts a refresh of the matching
 * queries without waiting for it. A failed write still rejects, so the caller doesn't go on to the
 * exit of the card.
 */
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

/** Saves a choice. Doesn't wait for the refetch of the list, unlike other commands, or the card would stay too long. */
export function useSwipePersist(listId: string | null): PersistChoice {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  return async ({ id: anilist_id }, status, signal) => {
    requireSessionUser(session)
    // Skipping while a custom list is being filled sends no request but still resolves. The caller
    // treats it as saved, so the card flies off and its id is excluded for this visit.
    if (listId === null) {
      try {
        await upsertAnimeListEntry({ anilist_id, status }, { signal })
      } finally {
        // In `finally`, because a request that failed or was aborted may still have changed the
        // list on the server.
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
