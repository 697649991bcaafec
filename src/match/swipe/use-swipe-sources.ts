/*
 * Picks the list to fill, the library or a custom one, and derives two sets of ids from its
 * entries. The relevant ids drive the recommendations query, while the processed ids tell the deck
 * what to leave out. Loading and error flags merge both queries, so a failure of either one shows
 * as an error.
 */
import { useMemo } from 'react'
import { useRelationsAndRecommendations } from '@/catalog/api/recommendations-api'
import { useCustomListDetail } from '@/catalog/custom-lists/custom-list-api'
import { useMyAnimeList } from '@/catalog/library/library-api'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { isCollectionStatus } from '@/shared/ui/anime/list-statuses'

interface ListedTitle {
  anilist_id: number
  /** Only entries of the library have one. */
  status?: AnimeListStatus
}

/** The list to fill, and recommendations based on it. Null is the library. */
export function useSwipeSources(listId: string | null) {
  const { user } = useAuthSession()
  const isCustomListMode = listId !== null
  const library = useMyAnimeList(!isCustomListMode)
  const customList = useCustomListDetail(listId ?? undefined)
  const listQuery = isCustomListMode ? customList : library
  const entries: readonly ListedTitle[] | undefined = isCustomListMode
    ? customList.data?.entries
    : library.data

  // Entries of a custom list have no status and all pass. The memo keeps the array the same
  // between renders; this matters for `processedIds` too, since the deck's layout effect depends
  // on it and would otherwise run after every render.
  const relevantIds = useMemo(
    () =>
      (entries ?? [])
        .filter(({ status }) => status === undefined || isCollectionStatus(status))
        .map(({ anilist_id }) => anilist_id),
    [entries],
  )
  /** Everything in the list is excluded, including skipped titles. */
  const processedIds = useMemo(() => (entries ?? []).map(({ anilist_id }) => anilist_id), [entries])
  const recommendationsQuery = useRelationsAndRecommendations(relevantIds)
  // `canEdit` stays false until the entries are there, and a custom list must also belong to the
  // signed-in user.
  return {
    isCustomListMode,
    canEdit: entries !== undefined && (!isCustomListMode || customList.data?.user_id === user?.id),
    relevantIds,
    processedIds,
    recommendations: recommendationsQuery.data,
    listQuery,
    recommendationsQuery,
    isLoading: listQuery.isPending || recommendationsQuery.isLoading,
    isError: listQuery.isError || recommendationsQuery.isError,
  }
}
