/*
 * Exercises the catalog, the playback history and user search through requests to the mock site,
 * as the client would make them. All tests share the one client created below. `read` is for calls
 * that must succeed, while expected refusals use `request` directly to see their status. Since
 * replies are checked against the contracts by the API, the tests look at meaning: order, filters,
 * the passing of time and what is left out.
 */
import { expect, test } from 'vitest'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { NewEpisodeResponse } from '@/shared/contracts/new-episodes.contract'
import type { PlaybackHistoryItem } from '@/shared/contracts/playback-positions.contract'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'
import { testClient } from '../test-client'

const { site, request, signIn } = testClient()

/** The response body, which the mock API has already validated against the client's contract. */
async function read<Reply = AnimeResponse[]>(path: string, body?: unknown): Promise<Reply> {
  // A body turns the call into a POST. The path is passed to `expect` as the message, so a failure
  // inside a loop shows which request it was.
  const response = await request(body ? 'POST' : 'GET', path, body)
  expect(response.status, path).toBe(200)
  return (await response.json()) as Reply
}

test('pages of a list are full, sorted and free of duplicates', async () => {
  for (const list of ['trending', 'top', 'new', 'genre/Slice%20of%20Life', 'themes/magic']) {
    const pages = [1, 2, 3].map((page) => read(`/anime/${list}?page=${page}&per_page=14`))
    const items = (await Promise.all(pages)).flat()
    // Three pages of 14 must give 42 different ids. A short page or a title repeated across pages
    // would lower the count, so one number checks both.
    expect(new Set(items.map(({ id }) => id)).size, list).toBe(42)
  }
  expect(await read('/anime/top?page=999')).toEqual([])
  // Titles without a rating count as 0 and so belong at the end.
  const ratings = (await read('/anime/top?per_page=50')).map(({ rating }) => rating ?? 0)
  expect(ratings).toEqual(ratings.toSorted((one, other) => other - one))
})

test('different filters narrow a list, several values of one filter widen it', async () => {
  // Both genres must be present in a title, but either format will do.
  const films = await read(
    '/anime/new?per_page=50&genres=Drama&genres=Romance&format=MOVIE&format=ONA&status=FINISHED',
  )
  // Keeps the loop below from passing on an empty list.
  expect(films.length).toBeGreaterThan(1)
  for (const { genres, format, status } of films) {
    expect(genres).toEqual(expect.arrayContaining(['Drama', 'Romance']))
    expect(['MOVIE', 'ONA']).toContain(format)
    expect(status).toBe('FINISHED')
  }
  expect((await request('GET', '/anime/new?format=FILM')).status).toBe(422)
})

test('search finds a title by any of its names, ignoring case and the dots of ё', async () => {
  const [known] = await read('/anime/trending')
  // Tries the full title, the English one in capitals and the first five characters.
  for (const name of [known?.title, known?.title_en?.toUpperCase(), known?.title?.slice(0, 5)]) {
    const text = encodeURIComponent((name ?? '').replaceAll('ё', 'е'))
    const found = await read(`/anime/search?q=${text}`)
    expect(found.map(({ id }) => id)).toContain(known?.id)
  }
})

test('unknown titles, lists and pages return 404', async () => {
  // The paths fail in different ways: an id that no title has, an id that is not a number, and
  // lists or collections that do not exist.
  const paths = ['999999', '5x', 'themes/unknown', 'years/1234', 'years/2020/leta', 'genre/Hentai']
  for (const path of paths) expect((await request('GET', `/anime/${path}`)).status, path).toBe(404)
})

test('episodes are released as time passes', async () => {
  const [episode] = await read<NewEpisodeResponse[]>('/anime/new-episodes')
  // A function, because the title has to be read again after the clock has moved.
  const title = () => read<AnimeDetailResponse>(`/anime/${episode?.id}`)
  expect((await title()).next_episode?.episode_number).toBe(episode?.episode_number)
  // Moves the clock to one second after the release, so that the episode counts as released.
  site.world.advance(Date.parse(episode?.released_at ?? '') - site.world.now() + 1000)
  const after = await title()
  // Episodes are released in order, so the number released equals the number of the latest one.
  expect(after.episodes_released).toBe(episode?.episode_number)
  expect(after.next_episode?.episode_number).not.toBe(episode?.episode_number)

  // Four weeks later the schedule must still have entries, so it has to reach well beyond the
  // starting date.
  site.world.advance(28 * 86_400_000)
  expect((await read('/anime/new-episodes')).length).toBeGreaterThan(7)
})

test('the playback history offers a title until it is removed', async () => {
  await signIn('mika')
  const history = () => read<PlaybackHistoryItem[]>('/me/playback-positions/history')
  const [latest, ...rest] = await history()
  if (!latest) throw new Error('Nothing to go on with')
  const { provider, revision, position } = latest.playback
  const { translations } = await read<PlayerCatalog>(
    `/anime/player?anime_id=${latest.anime.id}&provider=${provider}&include_studio=true`,
  )
  // Flattens translations, seasons and episodes to check that the saved position points to a
  // source the player still offers.
  const episodes = translations.flatMap(({ seasons }) => seasons).flatMap((one) => one.episodes)
  expect(episodes.map(({ source_id }) => source_id)).toContain(position.source_id)

  const { id: user_id } = await read<{ id: string }>('/users/me')
  const path = `/me/playback-positions/history/${latest.anime.id}`
  // A random revision cannot match the stored one. This request goes first because it must be
  // refused without removing anything; the correct revision then still finds the item.
  const outdated = { user_id, provider, revision: crypto.randomUUID() }
  expect((await request('DELETE', path, outdated)).status).toBe(409)
  expect((await request('DELETE', path, { user_id, provider, revision })).status).toBe(204)
  // Only the removed title may be gone, and the others keep their order.
  expect(await history()).toEqual(rest)
})

test('recommendations return other titles, and user search finds people', async () => {
  const liked = (await read('/anime/trending?per_page=5')).map(({ id }) => id)
  for (const list of ['recommendations', 'recommendations/feed']) {
    const offered = await read(`/anime/${list}`, { ids: liked })
    // The feed is sent no page settings here and still has to return 20 titles.
    expect(offered).toHaveLength(20)
    expect(offered.filter(({ id }) => liked.includes(id))).toEqual([])
  }
  // A path with an index passes only if the list is long enough: `items.5` needs six similar
  // titles, `season_years.20` 21 years and `39.count` 40 themes.
  expect(await read('/anime/explore', { ids: liked })).toHaveProperty('relations.0')
  expect(await read(`/anime/${liked[0]}/similar`)).toHaveProperty('items.5')
  expect(await read('/anime/random?')).toHaveProperty('anime.id')
  expect(await read('/anime/filter-options')).toHaveProperty('season_years.20')
  expect(await read('/anime/themes')).toHaveProperty('39.count')
  expect(await read('/anime/years')).toHaveProperty('0.seasons.0')
  // Matching against an array also fixes its length, so exactly one person may be found.
  expect(await read('/users/search?q=%D0%BC%D0%B8%D0%BA&limit=5')).toMatchObject([
    { username: 'mika' },
  ])
})
