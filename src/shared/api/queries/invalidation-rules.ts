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

/** What people are to each other. */
const isRelation = ([family, kind]: QueryKey) =>
  family === 'social' && (kind === 'publicProfile' || kind === 'graph')

/**
 * Forgets what somebody was allowed to see of other people. What is on screen stays until it has been read
 * again: this happens with every follow and every new connection, and a page may not go blank for it.
 *
 * It settles once the screen shows what people are to each other now. Only then is the rest asked for: a page
 * that has been closed to the viewer would be refused.
 */
export async function resetUserScopedQueries(
  queryClient: QueryClient,
  scope: SessionScope,
): Promise<void> {
  const isScope = (element: unknown) =>
    Array.isArray(element) &&
    element.length === scope.length &&
    element.every((part, index) => part === scope[index])
  const seen = (also: (queryKey: QueryKey) => boolean = () => true) => ({
    predicate: ({ queryKey }: { queryKey: QueryKey }) =>
      userScopedFamilies.includes(queryKey[0]) && queryKey.some(isScope) && also(queryKey),
  })
  resetInactiveQueries(queryClient, seen())
  await invalidateQueries(queryClient, seen(isRelation))
  await new Promise((drawn) => setTimeout(drawn))
  void invalidateOrReset(
    queryClient,
    seen((queryKey) => !isRelation(queryKey)),
  )
}

export function invalidateAnimeList(queryClient: QueryClient): Promise<void> {
  notifyOtherTabs('animelist')
  void invalidateQueries(queryClient, { queryKey: watchStatsKeys.all })
  return invalidateQueries(queryClient, { queryKey: animeListKeys.all })
}

export function invalidateCustomLists(queryClient: QueryClient): Promise<void> {
  notifyOtherTabs('customlists')
  // Lists are attached to posts, which tell how many titles each has.
  void invalidateQueries(queryClient, { queryKey: socialKeys.allPosts })
  return invalidateQueries(queryClient, { queryKey: customListKeys.all })
}
