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
  for (const key of keys) cache.setQueryData(key, 'read')
  return cache
}

test('the cache forgets what one viewer saw of other people, and nothing else', async () => {
  const seen = [
    socialKeys.followers('boris', anna),
    messageKeys.conversation('boris', anna),
    animeListKeys.my(anna),
    [...customListKeys.my(anna), 'post-attachments'],
    watchStatsKeys.profile('boris', anna),
  ]
  const kept = [
    socialKeys.followers('boris', boris),
    progressionKeys.profile('boris', anna),
    watchStatsKeys.history('anna'),
    watchStatsKeys.yearInReview('anna', 2026),
    adminKeys.stats(anna),
  ]
  const cache = cacheWith([...seen, ...kept])
  await resetUserScopedQueries(cache, anna)
  expect(seen.map((key) => cache.getQueryData(key))).toEqual(seen.map(() => undefined))
  expect(kept.map((key) => cache.getQueryData(key))).toEqual(kept.map(() => 'read'))
})

test('what is on screen stays there while it is read again', async () => {
  const cache = new QueryClient()
  const replies = ['old', 'new']
  const followers = new QueryObserver(cache, {
    queryKey: socialKeys.followers('boris', anna),
    queryFn: async () => replies.shift(),
  })
  const shown: unknown[] = []
  const leave = followers.subscribe(({ data }) => shown.push(data))
  await vi.waitFor(() => expect(shown.at(-1)).toBe('old'))
  shown.length = 0
  await resetUserScopedQueries(cache, anna)
  await vi.waitFor(() => expect(shown.at(-1)).toBe('new'))
  expect(new Set(shown)).toEqual(new Set(['old', 'new']))
  leave()
  cache.clear()
})

test('what shows a library or a list is read again after a change to one', async () => {
  const shown = {
    library: animeListKeys.compatibility('boris', anna),
    lists: customListKeys.my(anna),
    post: socialKeys.post('with a list', anna),
    people: socialKeys.followers('boris', anna),
  }
  const staleAfter = async (invalidate: typeof invalidateAnimeList) => {
    const cache = cacheWith(Object.values(shown))
    await invalidate(cache)
    const isStale = (key: QueryKey) => cache.getQueryState(key)?.isInvalidated
    return Object.entries(shown).flatMap(([name, key]) => (isStale(key) ? name : []))
  }
  expect(await staleAfter(invalidateAnimeList)).toEqual(['library'])
  expect(await staleAfter(invalidateCustomLists)).toEqual(['lists', 'post'])
})
