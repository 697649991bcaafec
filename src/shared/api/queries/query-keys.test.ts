/*
 * Checks query keys mostly through a real `QueryClient`, because their effect depends on how its
 * cache matches them: whole keys when reading, prefixes when invalidating. The tests fill a cache
 * with `cacheWith`, then look at which entries are found or marked stale. The others check that a
 * command is tied to its user, and that equal filters build equal keys.
 */
import { QueryClient, type QueryKey } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import {
  requireSessionUser,
  type SessionScope,
  sessionScopeKey,
} from '@/shared/session/session-scope'
import {
  adminKeys,
  animeKeys,
  animeListKeys,
  matchKeys,
  messageKeys,
  socialKeys,
  streamerKeys,
  watchStatsKeys,
} from './query-keys'

const user = sampleAccount()
const signedIn = { status: 'authenticated', user } as const
const guest = { status: 'guest', user: null } as const
/**
 * Two viewers, to show that invalidating the keys of one leaves those of the other alone.
 */
const anna: SessionScope = ['authenticated', 'anna']
const boris: SessionScope = ['authenticated', 'boris']

/**
 * The entries have no observers, so invalidating them only marks them and starts no request.
 */
function cacheWith(keys: QueryKey[]): QueryClient {
  const cache = new QueryClient()
  for (const key of keys) cache.setQueryData(key, 'cached')
  return cache
}

test('each user has query keys of their own', () => {
  // Only the id differs, so the id alone has to separate the keys.
  const other = { status: 'authenticated', user: { ...user, id: 'boris' } } as const
  const keysOf = (session: typeof signedIn | typeof guest) => [
    animeListKeys.my(sessionScopeKey(session)),
    matchKeys.session('session', session.user?.id),
  ]
  const cache = cacheWith(keysOf(signedIn))
  const find = (key: QueryKey) => cache.getQueryData(key)
  expect(keysOf(signedIn).map(find)).toEqual(['cached', 'cached'])
  // Two keys of the other user and two of the guest make four misses.
  expect([...keysOf(other), ...keysOf(guest)].map(find)).toEqual(Array(4).fill(undefined))
})

test('a command requires the user who started it', () => {
  expect(requireSessionUser(signedIn)).toBe(user)
  // The optional second argument is the id that the session must still have. Another id throws,
  // even though somebody is signed in.
  expect(requireSessionUser(signedIn, user.id)).toBe(user)
  expect(() => requireSessionUser(signedIn, 'anna')).toThrow('Authentication session changed')
  expect(() => requireSessionUser(guest)).toThrow('Authentication required')
})

test('equal filters in another order give the same key', () => {
  // The null stands for no filters, and the 1 is the default first page.
  const plain = ['anime', 'trending', 'infinite', 24, null, 1]
  expect(animeKeys.trendingInfinite(24)).toEqual(plain)
  expect(animeKeys.trendingInfinite(24, { genres: null })).toEqual(plain)
  expect(animeKeys.genreInfinite('Drama', 24, { genres: ['Music', 'Action', 'Music'] }, 3)).toEqual(
    ['anime', 'genre', 'Drama', 'infinite', 24, { genres: ['Action', 'Music'] }, 3],
  )
  // The empty list is rejected by the validation, before `sortedUnique` could drop it.
  expect(() => animeKeys.topInfinite(24, { genres: [] })).toThrow('Некорректные фильтры каталога')
})

// Each row has a name, the prefix to invalidate, the keys it must reach and the keys it must leave
// alone.
test.each<[string, QueryKey, QueryKey[], QueryKey[]]>([
  [
    'the catalogue',
    animeKeys.all,
    [animeKeys.player(1, 'p'), animeKeys.episodeMetadata(1, null)],
    [animeKeys.playerAudio(['a']), animeKeys.playerSource(null)],
  ],
  ['player catalogues', animeKeys.playerCatalogs, [animeKeys.player(1, 'p')], []],
  [
    'somebody’s posts',
    socialKeys.posts(anna),
    [
      socialKeys.postFeed(anna),
      socialKeys.userPosts('boris', anna),
      socialKeys.postComments('p', anna),
      socialKeys.postReplies('p', 'c', anna),
    ],
    [socialKeys.postFeed(boris), socialKeys.feed(anna)],
  ],
  [
    'notifications',
    socialKeys.notifications(anna),
    [socialKeys.notificationsUnreadCount(anna)],
    [],
  ],
  [
    'followers and the other lists of people',
    socialKeys.allGraphs,
    [socialKeys.followers('boris', anna), socialKeys.blocked(anna)],
    [socialKeys.publicProfile('boris', anna)],
  ],
  [
    'conversations',
    messageKeys.conversations(anna),
    [messageKeys.conversation('boris', anna)],
    [messageKeys.globalChat(anna)],
  ],
  [
    'a person’s statistics',
    watchStatsKeys.user('boris'),
    [watchStatsKeys.profile('boris', anna), watchStatsKeys.profile('boris', boris)],
    [watchStatsKeys.history('boris')],
  ],
  [
    'all statistics',
    watchStatsKeys.all,
    [watchStatsKeys.yearInReview('anna', 2026)],
    [watchStatsKeys.wrappedSeason, watchStatsKeys.positions('anna', 1)],
  ],
  [
    'streamers',
    streamerKeys.all,
    [streamerKeys.detail('s')],
    [streamerKeys.recordingSource('s', 'u')],
  ],
  [
    'the administration',
    adminKeys.viewer(anna),
    [adminKeys.streamer('s', anna), adminKeys.playerCatalogs({ q: '' }, anna)],
    [adminKeys.sync(boris)],
  ],
])('invalidating %s includes its queries', async (_name, prefix, inside, outside) => {
  const cache = cacheWith([...inside, ...outside])
  await cache.invalidateQueries({ queryKey: prefix })
  // Undefined for a key that isn't cached, which would fail both comparisons.
  const stale = (key: QueryKey) => cache.getQueryState(key)?.isInvalidated
  expect(inside.map(stale)).toEqual(inside.map(() => true))
  expect(outside.map(stale)).toEqual(outside.map(() => false))
})
