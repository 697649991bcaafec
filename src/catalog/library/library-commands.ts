/*
 * Gives components the two changes to the viewer's library, each paired with a refresh of the
 * cached library. The request is passed to changeAndRefresh as a function, so nothing is sent
 * until that helper calls it for the given session.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import type { ApiRequestOptions } from '@/shared/api/client'
import { invalidateAnimeList } from '@/shared/api/refresh-after-change'
import type { AnimeListChangeRequest } from '@/shared/contracts/library.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { changeAndRefresh } from '../change-and-refresh'
import { deleteAnimeListEntry, upsertAnimeListEntry } from './library-api'

/** The changes to the viewer's library. */
function animeListCommands(session: AuthSessionState, queryClient: QueryClient) {
  const refresh = () => invalidateAnimeList(queryClient)
  return {
    addToList: (change: AnimeListChangeRequest, options?: ApiRequestOptions) =>
      changeAndRefresh(session, () => upsertAnimeListEntry(change, options), refresh),
    removeFromList: (animeId: number, options?: ApiRequestOptions) =>
      changeAndRefresh(session, () => deleteAnimeListEntry(animeId, options), refresh),
  }
}

/**
 * The object and its functions are new on each render, so an effect or memo that depends on them
 * would run each time.
 */
export function useAnimeListMutations() {
  return animeListCommands(useAuthSession(), useQueryClient())
}
