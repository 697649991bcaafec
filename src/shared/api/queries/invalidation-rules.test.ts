/*
 * Checks which cached queries the invalidation rules touch, using keys from the real key
 * factories. Entries made by `cacheWith` have no observers, so React Query counts them as
 * inactive: a reset removes their data, while an invalidation merely marks them. The test with an
 * observer covers data on screen.
 */
import { QueryClient, type QueryKey, QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import type { SessionScope } from '@/shared/session/session-scope'
import {
  invalidateAnimeList,
  invalidateCustomLists,
  resetUserScopedQueries,
} from './invalidation-rules'
import {
  adminKeys,
  animeListKeys,
  customListKeys,
  messageKeys,
  progressionKeys,
  socialKeys,
  watchStatsKeys,
} from './query-keys'

const anna: SessionScope = ['authenticated', 'anna']
const boris: SessionScope = ['authenticated', 'boris']

function cacheWith(keys: QueryKey[]): QueryClient {
  const cache = new QueryClient()
  for (const key of keys) cache.setQueryData(key, 'cached')
  return cache
}

test('resets only what the given user saw of other people', async () => {
  const reset = [
    socialKeys.followers('boris', anna),
    messageKeys.conversation('boris', anna),
    animeListKeys.my(anna),
    [...customListKeys.my(anna), 'post-attachments'],
    watchStatsKeys.profile('boris', anna),
  ]
  // Each of these misses a condition of the predicate: the first carries the scope of another
  // user, the progression and admin keys are in no user scoped family, and the history and year in
  // review have no scope.
  const kept = [
    socialKeys.followers('boris', boris),
    progressionKeys.profile('boris', anna),
    watchStatsKeys.history('anna'),
    watchStatsKeys.yearInReview('anna', 2026),
    adminKeys.stats(anna),
  ]
  const cache = cacheWith([...reset, ...kept])
  await resetUserScopedQueries(cache, anna)
  expect(reset.map((key) => cache.getQueryData(key))).toEqual(reset.map(() => undefined))
  expect(kept.map((key) => cache.getQueryData(key))).toEqual(kept.map(() => 'cached'))
})

test('data on screen stays visible during the refetch', async () => {
  const cache = new QueryClient()
  const responses = ['old', 'new']
  const followers = new QueryObserver(cache, {
    queryKey: socialKeys.followers('boris', anna),
    queryFn: async () => responses.shift(),
  })
  const shown: unknown[] = []
  const unsubscribe = followers.subscribe(({ data }) => shown.push(data))
  await vi.waitFor(() => expect(shown.at(-1)).toBe('old'))
  // Forgets the results of the first load, so that what follows shows the reset alone.
  shown.length = 0
  await resetUserScopedQueries(cache, anna)
  await vi.waitFor(() => expect(shown.at(-1)).toBe('new'))
  // An undefined in this set would mean that the data had vanished before the refetch ended.
  expect(new Set(shown)).toEqual(new Set(['old', 'new']))
  unsubscribe()
  cache.clear()
})

test('a changed library or list invalidates what shows it', async () => {
  const shown = {
    library: animeListKeys.compatibility('boris', anna),
    lists: customListKeys.my(anna),
    post: socialKeys.post('with a list', anna),
    people: socialKeys.followers('boris', anna),
  }
  const staleAfter = async (invalidate: typeof invalidateAnimeList) => {
    const cache = cacheWith(Object.values(shown))
    await invalidate(cache)
    // Without observers nothing is fetched, so the mark stays and can be read here.
    const isStale = (key: QueryKey) => cache.getQueryState(key)?.isInvalidated
    return Object.entries(shown).flatMap(([name, key]) => (isStale(key) ? name : []))
  }
  expect(await staleAfter(invalidateAnimeList)).toEqual(['library'])
  // The post is stale because it may show an attached list. Followers are social data too, but
  // stay fresh.
  expect(await staleAfter(invalidateCustomLists)).toEqual(['lists', 'post'])
})
