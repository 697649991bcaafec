/*
 * Checks how the data embedded in a server-rendered page is validated against its URL and put into
 * the query cache. The fixtures are variations of one valid bootstrap for `/about`, made at a
 * fixed time in the Moscow time zone, so that a refused case differs from a valid one in a single
 * respect. Further tests cover the exact query keys, days across a clock change, and the page kind
 * that a path resolves to.
 */
import { QueryClient } from '@tanstack/react-query'
import { beforeAll, expect, test, vi } from 'vitest'
import { animeKeys, streamerKeys } from '@/shared/api/queries/query-keys'
import { sampleAnime, sampleAnimeDetail } from '@/shared/contracts/anime-sample'
import { sampleStreamer } from '@/shared/contracts/streamers-sample'
import { prefillPageCache, validatePageBootstrap } from './page-bootstrap'
import { pageKindFor } from './page-kind'
import { serverEnvironment } from './server-environment'

// Another time zone than the pages' one: otherwise the range isn't checked against its time zone's name.
beforeAll(() => vi.stubEnv('TZ', 'UTC'))

/**
 * 13:00 in Moscow, so the episode range starts at that day's midnight, 2026-01-04T21:00:00Z.
 */
const now = new Date('2026-01-05T10:00:00Z')
const environment = serverEnvironment(now, 'Europe/Moscow')
const updatedAt = now.getTime()
/**
 * The smallest valid bootstrap: a static page has no data besides its kind. The other fixtures
 * override its properties.
 */
const about = { pathname: '/about', updatedAt, environment, data: { kind: 'static' } }
const { episodeRange } = environment
/**
 * Replaces parts of the range but keeps the rest, so that the range contradicts itself. With an
 * empty `range` and another time zone, the instants are still those of Moscow midnights.
 */
const withRange = (range: object, timeZone = 'Europe/Moscow') => ({
  ...about,
  environment: { episodeRange: { ...episodeRange, ...range }, timeZone },
})
/**
 * `page` is what the data claims; the page that the URL asks for is passed to the validation
 * separately.
 */
const top = (page: number) => ({
  ...about,
  pathname: '/top',
  data: { kind: 'discovery', items: [sampleAnime()], page },
})
/**
 * The id in the data can differ from the one in the path, which `anime(6)` uses to provoke an
 * identity mismatch.
 */
const anime = (id: number, pathname = '/anime/5') => ({
  ...about,
  pathname,
  data: { kind: 'anime', anime: sampleAnimeDetail(id) },
})
const streamer = sampleStreamer()
const archivePath = `/streamers/${streamer.id}`
/**
 * The streamer stays the same whichever path is given. Its archives include anime 5 but not anime
 * 7, so only the path decides whether the bootstrap is accepted.
 */
const archive = (pathname: string) => ({ ...about, pathname, data: { kind: 'streamer', streamer } })

// Each row has a description, the requested path, the bootstrap and a part of the error message.
// `toThrow` looks for a substring, so a shortened message such as `Inv` is enough. Where the row
// isn't about the path, the bootstrap's own path equals the requested one; otherwise the route
// check would fail first and hide the intended error.
test.each([
  ['an unknown property', '/about', { ...about, extra: 1 }, 'Invalid public page bootstrap'],
  ['no time', '/about', { ...about, updatedAt: 1.5 }, 'Invalid public page bootstrap'],
  ['no path', '/about', { ...about, pathname: 'about' }, 'Invalid public page bootstrap'],
  [
    'an unknown property in its data',
    '/about',
    { ...about, data: { kind: 'static', items: [] } },
    'Invalid public page bootstrap',
  ],
  ['another spelling', '/about/', about, 'Public page bootstrap belongs to another route'],
  ['another spelling of an id', '/anime/05', anime(5), 'Public page bootstrap belongs to'],
  [
    'a page that is rendered in the browser only',
    '/login',
    { ...about, pathname: '/login' },
    'Public page bootstrap does not match its route',
  ],
  ['instants with an offset', '/about', withRange({ startAt: '2026-01-05T00:00:00+03:00' }), 'Inv'],
  ['instants without milliseconds', '/about', withRange({ endAt: '2026-01-12T21:00:00Z' }), 'Inv'],
  [
    'a day too few',
    '/about',
    withRange({ dateKeys: episodeRange.dateKeys.slice(1) }),
    'Invalid page episode range',
  ],
  [
    'days out of order',
    '/about',
    withRange({ dateKeys: episodeRange.dateKeys.toReversed() }),
    'Nonconsecutive page episode dates',
  ],
  ['another time zone', '/about', withRange({}, 'Asia/Tokyo'), 'Page episode range does not match'],
  ['another anime', '/anime/5', anime(6), 'Public page anime identity mismatch'],
  ['another page of a list', '/top', top(2), 'Public page pagination mismatch'],
  [
    'an archive without the page’s title',
    `${archivePath}/anime/7`,
    archive(`${archivePath}/anime/7`),
    'Public page archive identity mismatch',
  ],
  [
    'broken data',
    '/themes',
    { ...about, pathname: '/themes', data: { kind: 'themes', themes: [{}] } },
    'Некорректный ответ списка тем аниме',
  ],
])('a bootstrap with %s is refused', async (_problem, pathname, bootstrap, message) => {
  // The validation is asynchronous, so its errors arrive as rejections, even those thrown before
  // any data is read.
  await expect(validatePageBootstrap(bootstrap, pathname, '')).rejects.toThrow(message)
})

test('the query cache is filled under the keys that pages use, with the age of the data', async () => {
  const client = new QueryClient()
  // The query must ask for page 2 as well: with an empty one, the same bootstrap is refused.
  prefillPageCache(client, await validatePageBootstrap(top(2), '/top', '?page=2'))
  // A query parameter that has nothing to do with pagination doesn't prevent the match.
  prefillPageCache(client, await validatePageBootstrap(anime(5), '/anime/5', '?watchRoom=1'))
  // The list is cached as an infinite query that starts at page 2, hence one page and one page
  // parameter. The expected age is the server's time, which `fetchTime` returns when the page
  // wasn't loaded from the network and that time isn't in the future.
  expect(client.getQueryState(animeKeys.topInfinite(24, undefined, 2))).toMatchObject({
    data: { pages: [[sampleAnime()]], pageParams: [2] },
    dataUpdatedAt: updatedAt,
  })
  expect(client.getQueryData(animeKeys.detail(5))).toEqual(sampleAnimeDetail(5))
  // The archive page of one anime shares the cache entry of the whole streamer.
  const ofStreamer = `${archivePath}/anime/5`
  prefillPageCache(client, await validatePageBootstrap(archive(ofStreamer), ofStreamer, ''))
  expect(client.getQueryData(streamerKeys.detail(streamer.id))).toEqual(streamer)
  // Empty lists are valid data, and their entries are cached like the others.
  const home = { kind: 'home', trending: [sampleAnime()], top: [], newest: [], episodes: [] }
  const checked = await validatePageBootstrap({ ...about, pathname: '/', data: home }, '/', '')
  // The keys are spelled out instead of built with `animeKeys`, so a changed limit or key format
  // shows up here. The episode key contains both ends of the range, which runs for eight days from
  // one Moscow midnight to another.
  expect(checked.entries.map(([key]) => key)).toEqual([
    ['anime', 'trending', 1, 20],
    ['anime', 'top', 1, 20],
    ['anime', 'new', 1, 12],
    ['anime', 'new-episodes', '2026-01-04T21:00:00.000Z', '2026-01-12T21:00:00.000Z', 120],
  ])
})

test('days start at midnight across daylight saving changes', async () => {
  // In Berlin it is already 00:30 on 27 March. The clocks go forward on 29 March, so the eight
  // days up to midnight on 4 April last 191 hours instead of 192, and the end falls at 22:00 UTC
  // rather than 23:00.
  const berlin = serverEnvironment(new Date('2026-03-26T23:30:00Z'), 'Europe/Berlin')
  expect(berlin.episodeRange).toMatchObject({
    startAt: '2026-03-26T23:00:00.000Z',
    endAt: '2026-04-03T22:00:00.000Z',
  })
  // The pathname, time and data are unchanged, so this tests whether the range check accepts a day
  // of 23 hours.
  const bootstrap = { ...about, environment: berlin }
  await expect(validatePageBootstrap(bootstrap, '/about', '')).resolves.toMatchObject({
    environment: berlin,
  })
})

test('each path has a page kind', () => {
  // Contains letters, so that its upper-case spelling differs and can be expected to be not found.
  const streamer = '7d0f3c4e-0000-4000-8000-000000000001'
  // Other spellings of an id are not found rather than redirected, and `client` marks pages that
  // are rendered in the browser only.
  const kinds = {
    '/': 'home',
    '/genre/Sci-Fi': 'discovery',
    '/genre/Nothing': 'not-found',
    '/years/2024/summer': 'not-found',
    '/themes': 'themes',
    '/anime/5': 'anime',
    '/anime/05': 'not-found',
    '/anime/5/similar': 'similar',
    [`/streamers/${streamer}/anime/5`]: 'streamer',
    [`/streamers/${streamer.toUpperCase()}`]: 'not-found',
    '/games/hollow-reaver': 'static',
    '/games/other': 'not-found',
    '/terms': 'static',
    '/login': 'client',
    '/user/mika': 'client',
    '/nowhere': 'not-found',
  }
  for (const [pathname, kind] of Object.entries(kinds)) {
    // The path is the failure message, since one test goes through the whole table.
    expect(pageKindFor(pathname).kind, pathname).toBe(kind)
  }
  // The path alone is a valid list; the invalid page number makes it not found.
  expect(pageKindFor('/top', '?page=0').kind).toBe('not-found')
})
