/*
 * Builds the keys under which React Query caches the app's data, one family for each area. In the
 * nested families a shared builder makes the beginning and narrower keys append to it, so that one
 * prefix covers a post with its comments, or a viewer's conversations. Many keys carry a session
 * scope or a user id, which keeps the entries of different accounts apart. Catalogue filters are
 * normalized on the way in, so building such a key throws when they are invalid.
 */
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import type { SessionScope } from '@/shared/session/session-scope'
import { normalizeCatalogFilters } from './normalize-catalog-filters'

// Invalidating a key invalidates every key that starts with it. So the order of elements matters, and a few keys have a
// prefix of their own on purpose, to stay out of their family's invalidation.

type Scope = SessionScope
/** Undefined in disabled queries, which wait for a sign-in or other data. */
type UserId = string | undefined

/**
 * Null keeps the place of missing filters, so that `firstPage` stays the last element: `['anime',
 * 'top', 'infinite', 24, null, 1]`.
 */
const filterElement = (filters?: CatalogFilters) => normalizeCatalogFilters(filters) ?? null

/**
 * The first page is part of the key, because an infinite list that starts at page 3 holds other
 * pages than one that starts at 1.
 */
const pagesOf =
  (kind: 'trending' | 'top' | 'new') =>
  (perPage: number, filters?: CatalogFilters, firstPage = 1) =>
    ['anime', kind, 'infinite', perPage, filterElement(filters), firstPage] as const

/**
 * `all` doesn't reach the audio, dub, source and skip-time keys, whose first element isn't
 * 'anime'.
 */
export const animeKeys = {
  all: ['anime'],
  filterOptions: ['anime', 'filter-options'],
  themes: ['anime', 'themes'],
  years: ['anime', 'years'],
  // A number stands where the infinite variant has 'infinite', so the two never collide, and
  // `['anime', 'trending']` covers both.
  trending: (page: number, perPage: number) => ['anime', 'trending', page, perPage],
  top: (page: number, perPage: number) => ['anime', 'top', page, perPage],
  newest: (page: number, perPage: number) => ['anime', 'new', page, perPage],
  trendingInfinite: pagesOf('trending'),
  topInfinite: pagesOf('top'),
  newInfinite: pagesOf('new'),
  // The genre comes before 'infinite', so `['anime', 'genre', 'Drama']` covers that genre with all
  // filters and page sizes.
  genreInfinite: (
    genre: string | null,
    perPage: number,
    filters?: CatalogFilters,
    firstPage = 1,
  ) => ['anime', 'genre', genre, 'infinite', perPage, filterElement(filters), firstPage],
  collectionInfinite: (path: string | null, perPage: number, firstPage = 1) => [
    'anime',
    'collection',
    path,
    'infinite',
    perPage,
    firstPage,
  ],
  // Each pair of bounds is an entry of its own. Bounds taken from the current time must be kept
  // stable between renders, or each render starts a new query.
  newEpisodes: (startAt: string, endAt: string, limit: number) => [
    'anime',
    'new-episodes',
    startAt,
    endAt,
    limit,
  ],
  detail: (id: number | null) => ['anime', 'detail', id],
  similar: (id: number | null) => ['anime', 'similar', id],
  search: (q: string) => ['anime', 'search', q],
  random: (genre: string | null) => ['anime', 'random', genre],
  // The ids aren't sorted here, unlike filters: `[1, 2]` and `[2, 1]` are two entries.
  recommendations: (ids: readonly number[]) => ['anime', 'recommendations', ids],
  relationsAndRecs: (ids: readonly number[]) => ['anime', 'relations-recs', ids],
  recommendationsFeed: (ids: readonly number[]) => ['anime', 'recommendations-feed', ids],
  playerCatalogs: ['anime', 'player'],
  // Begins with `playerCatalogs`, which therefore invalidates the players of every anime and
  // provider.
  player: (animeId: number, provider: string) => ['anime', 'player', animeId, provider],
  episodePreviews: (animeId: number) => ['anime', 'episode-previews', animeId],
  // The id comes second, so `playerCatalogs` doesn't reach this key, but `all` does.
  episodeMetadata: (animeId: number, malId: number | null) => [
    'anime',
    animeId,
    'episode-metadata',
    malId,
  ],
  playerAudio: (sourceIds: readonly string[]) => ['player-audio', sourceIds],
  playerDub: (animeId: number) => ['player-dub', animeId],
  playerSource: (sourceToken: string | null) => ['player-source', sourceToken],
  // React Query hashes a plain object by its content, so a new `episode` object with equal fields
  // finds the same entry.
  skipTimes: (sourceId: string | undefined, episode: object | null) => [
    'player',
    'skip-times',
    sourceId,
    episode,
  ],
} as const

export const animeListKeys = {
  all: ['animelist'],
  my: (scope: Scope) => ['animelist', 'my', scope],
  // The scope comes last, so a prefix that ends with the user id covers that list as seen by all
  // viewers.
  user: (userId: UserId, scope: Scope) => ['animelist', 'user', userId, scope],
  compatibility: (userId: UserId, scope: Scope) => ['animelist', 'compatibility', userId, scope],
} as const

/**
 * Declared outside `customListKeys`, because an object literal can't refer to itself while it is
 * being built.
 */
const myCustomListKeys = (scope: Scope) => ['customlists', 'my', scope] as const

export const customListKeys = {
  all: ['customlists'],
  my: myCustomListKeys,
  // Extends `my`, so invalidating the viewer's own lists includes the attachments.
  postAttachments: (scope: Scope) => [...myCustomListKeys(scope), 'post-attachments'],
  user: (userId: UserId, scope: Scope) => ['customlists', 'user', userId, scope],
  detail: (listId: string | undefined, scope: Scope) => ['customlists', 'detail', listId, scope],
  contains: (animeId: number | null, scope: Scope) => ['customlists', 'contains', animeId, scope],
} as const

/**
 * The scope comes before the kind of list, so this prefix covers the feed, user posts, details,
 * comments and replies of one viewer. `allPosts` covers those of all viewers.
 */
const postKeys = (scope: Scope) => ['social', 'posts', scope] as const
/**
 * Comments and replies append to this key, so invalidating a post includes them.
 */
const postKey = (postId: string, scope: Scope) => [...postKeys(scope), 'detail', postId] as const
const notificationKeys = (scope: Scope) => ['social', 'notifications', scope] as const

export const socialKeys = {
  all: ['social'],
  allGraphs: ['social', 'graph'],
  // The scope comes last in the graph keys. No prefix covers all graphs of a single viewer, and
  // `allGraphs` covers those of everybody.
  followers: (username: string, scope: Scope) => ['social', 'graph', 'followers', username, scope],
  following: (username: string, scope: Scope) => ['social', 'graph', 'following', username, scope],
  pending: (scope: Scope) => ['social', 'graph', 'pending', scope],
  blocked: (scope: Scope) => ['social', 'graph', 'blocked', scope],
  notifications: notificationKeys,
  notificationsUnreadCount: (scope: Scope) => [...notificationKeys(scope), 'unread-count'],
  // Has a second element of its own, so invalidating notifications doesn't include the
  // subscription.
  profileNotificationSubscription: (username: string, scope: Scope) => [
    'social',
    'profile-notification-subscription',
    username,
    scope,
  ],
  publicProfile: (username: string, scope: Scope) => ['social', 'publicProfile', username, scope],
  // Not under 'posts', so invalidating `posts` leaves this feed alone, unlike `postFeed`.
  feed: (scope: Scope) => ['social', 'feed', scope, 'pages'],
  allPosts: ['social', 'posts'],
  posts: postKeys,
  postFeed: (scope: Scope) => [...postKeys(scope), 'feed', 'pages'],
  userPosts: (username: string, scope: Scope) => [...postKeys(scope), 'user', username, 'pages'],
  post: postKey,
  postComments: (postId: string, scope: Scope) => [...postKey(postId, scope), 'comments'],
  postReplies: (postId: string, commentId: string, scope: Scope) => [
    ...postKey(postId, scope),
    'replies',
    commentId,
  ],
  userSearch: (q: string, scope: Scope) => ['social', 'userSearch', q, scope],
} as const

/**
 * The global chat has another third element, so invalidating conversations doesn't include it,
 * while `['messages', scope]` covers both.
 */
const conversationKeys = (scope: Scope) => ['messages', scope, 'conversations'] as const

export const messageKeys = {
  all: ['messages'],
  conversations: conversationKeys,
  conversation: (username: string, scope: Scope) => [
    ...conversationKeys(scope),
    'thread',
    username,
  ],
  globalChat: (scope: Scope) => ['messages', scope, 'global'],
} as const

const userStatsKeys = (username: string) => ['watch-stats', 'user', username] as const

/**
 * `all` doesn't reach the season, the positions or the history, which have first elements of their
 * own.
 */
export const watchStatsKeys = {
  all: ['watch-stats'],
  user: userStatsKeys,
  // The viewer comes after the username, so `user` invalidates a person's statistics for every
  // viewer at once.
  profile: (username: string, scope: Scope) => [...userStatsKeys(username), scope],
  yearsInReview: ['watch-stats', 'year-in-review'],
  // Without a year the last element is undefined, which is not a wildcard: the key doesn't match
  // the one for 2026. `yearsInReview` covers all users and years.
  yearInReview: (userId: UserId, year?: number) => ['watch-stats', 'year-in-review', userId, year],
  wrappedSeason: ['wrapped', 'season'],
  positions: (userId: UserId, animeId: number) => ['playback-positions', userId, animeId],
  history: (userId: UserId) => ['playback-history', userId],
} as const

export const progressionKeys = {
  history: (userId: UserId) => ['progression', 'history', userId],
  profile: (username: string, scope: Scope) => ['progression', 'profile', username, scope],
} as const

export const profileCosmeticsKey = (userId: string) => ['profile-cosmetics', userId]

export const streamerKeys = {
  all: ['streamers'],
  directory: ['streamers', 'directory'],
  detail: (streamerId: string) => ['streamers', 'detail', streamerId],
  // Stays out of `all`, so invalidating streamers doesn't load a recording's source again.
  recordingSource: (streamerId: string, url: string) => [
    'streamer-recording-source',
    streamerId,
    url,
  ],
} as const

export const adminKeys = {
  // The other admin keys begin with these two elements, so this prefix covers everything that one
  // administrator has loaded.
  viewer: (scope: Scope) => ['admin', scope],
  streamers: (scope: Scope) => ['admin', scope, 'streamers'],
  streamer: (streamerId: string, scope: Scope) => ['admin', scope, 'streamers', streamerId],
  playerMappings: (provider: string, catalogId: number, scope: Scope) => [
    'admin',
    scope,
    'player-mappings',
    provider,
    catalogId,
  ],
  playerCoordinates: (provider: string, catalogId: number, scope: Scope) => [
    'admin',
    scope,
    'player-coordinates',
    provider,
    catalogId,
  ],
  // The filter is compared by content, so the order of its properties doesn't matter.
  playerCatalogs: (catalogFilter: object, scope: Scope) => [
    'admin',
    scope,
    'player-catalogs',
    catalogFilter,
  ],
  users: (page: number, pageSize: number, q: string, scope: Scope) => [
    'admin',
    scope,
    'users',
    page,
    pageSize,
    q,
  ],
  sync: (scope: Scope) => ['admin', scope, 'sync'],
  stats: (scope: Scope) => ['admin', scope, 'stats'],
  retention: (scope: Scope) => ['admin', scope, 'retention'],
  presence: (scope: Scope) => ['admin', scope, 'presence'],
  reports: (page: number, pageSize: number, scope: Scope) => [
    'admin',
    scope,
    'reports',
    page,
    pageSize,
  ],
} as const

export const watchRoomKeys = {
  publicRooms: (userId: UserId) => ['watch', 'rooms', 'public', userId],
} as const

export const matchKeys = {
  // The user comes before the session, so two users of the same session have separate entries. The
  // id is undefined for a guest.
  session: (sessionId: string, userId: UserId) => ['match', userId, sessionId],
} as const

export const gameKeys = {
  leaderboards: ['game-leaderboard'],
  /** `viewer` is the user's id, or the session's status for a guest. */
  leaderboard: (viewer: string, scope: string, query: string, offset: number) => [
    'game-leaderboard',
    viewer,
    scope,
    query,
    offset,
  ],
} as const

export const nativeUpdateKeys = { apk: ['native-update', 'apk'] } as const

/**
 * The catalogue has no scope and is shared between accounts on this client. Only the account is
 * kept per viewer.
 */
export const shopKeys = {
  catalog: ['shop', 'catalog'],
  account: (scope: Scope) => ['shop', 'account', scope],
} as const
