import type { QueryClient, QueryKey } from '@tanstack/react-query'
import type { SessionScope } from '@/shared/session/session-scope'
import { notifyOtherTabs } from '../tabs/sync-queries'
import { invalidateOrReset, invalidateQueries, resetInactiveQueries } from './invalidate-queries'
import {
  animeListKeys,
  customListKeys,
  messageKeys,
  socialKeys,
  watchStatsKeys,
} from './query-keys'

const userScopedFamilies: readonly unknown[] = [
  socialKeys,
  messageKeys,
  animeListKeys,
  customListKeys,
  watchStatsKeys,
].map(({ all: [family] }) => family)

/** Follows, blocks and what depends on them. */
const isRelationship = ([family, kind]: QueryKey) =>
  family === 'social' && (kind === 'publicProfile' || kind === 'graph')

/**
 * After a change of who may see what, as with a follow or a block. Data on screen stays visible until its refetch ends.
 *
 * Relationships are refetched first. The rest follows once the page has rendered them, because requests for content that
 * the viewer may no longer see would fail.
 */
export async function resetUserScopedQueries(
  queryClient: QueryClient,
  scope: SessionScope,
): Promise<void> {
  const isScope = (element: unknown) =>
    Array.isArray(element) &&
    element.length === scope.length &&
    element.every((part, index) => part === scope[index])
  const matching = (filter: (queryKey: QueryKey) => boolean = () => true) => ({
    predicate: ({ queryKey }: { queryKey: QueryKey }) =>
      userScopedFamilies.includes(queryKey[0]) && queryKey.some(isScope) && filter(queryKey),
  })
  resetInactiveQueries(queryClient, matching())
  await invalidateQueries(queryClient, matching(isRelationship))
  void invalidateOrReset(
    queryClient,
    matching((queryKey) => !isRelationship(queryKey)),
  )
}

export function invalidateAnimeList(queryClient: QueryClient): Promise<void> {
  notifyOtherTabs('animelist')
  void invalidateQueries(queryClient, { queryKey: watchStatsKeys.all })
  return invalidateQueries(queryClient, { queryKey: animeListKeys.all })
}

export function invalidateCustomLists(queryClient: QueryClient): Promise<void> {
  notifyOtherTabs('customlists')
  // Posts with an attached list show how many titles it has.
  void invalidateQueries(queryClient, { queryKey: socialKeys.allPosts })
  return invalidateQueries(queryClient, { queryKey: customListKeys.all })
}
