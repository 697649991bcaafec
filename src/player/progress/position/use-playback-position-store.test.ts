/*
 * Checks where a player resumes, using several position stores that share one query client and
 * therefore one cached list. Stores opened without a user ID read and write only that list, while
 * the last test signs a viewer in and compares the list with positions answered by a fake API.
 * Most look-ups open another store first, so what they find must have come through the cache and
 * not from the memory of an earlier store.
 */
import { QueryClient } from '@tanstack/react-query'
import { beforeEach, expect, test, vi } from 'vitest'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import type { PlayerPosition } from '../../common/player-media'
import { sampleRelease } from '../../dubs/catalog-sample'
import { createPositionStore } from './use-playback-position-store'

const api = fakeApi()
const owl = sampleRelease('Сова', '1/1:a 1/2:b')
const second: PlayerPosition = {
  source_id: 'b',
  season_number: '1',
  episode_number: '2',
  current_time_seconds: 754,
}

let client: QueryClient
// A new client per test keeps positions cached by one test out of the next.
beforeEach(() => {
  client = new QueryClient()
  vi.stubGlobal('removeEventListener', () => {})
})
/**
 * Opening matters even where nothing unmounts, because the store shows error toasts only while it
 * is open.
 */
const open = (provider: PlayerProvider, userId?: string) => {
  const store = createPositionStore({ animeId: 5, provider, userId, client })
  return { ...store, unmount: store.open() }
}

test('another provider resumes at the same position, even after one that lacks the episode', () => {
  const main = open('cdnvideohub')
  main.choose(second, owl)
  const spare = open('kodik')
  // This release has only episode 1, yet the answer is still episode 2 at 754 seconds.
  const lacking = spare.findInitialPosition([sampleRelease('Лис', '1/1:z')])
  expect(lacking).toMatchObject(second)
  // Without a release, choose writes nothing to the list, so the cdnvideohub entry stays first and
  // carries the episode on to the next kodik store.
  if (lacking) spare.choose(lacking, undefined)
  expect(open('kodik').findInitialPosition([sampleRelease('Сова', '1/1:x 1/2:y')])).toMatchObject({
    ...second,
    source_id: 'y',
  })
  expect(
    open('cdnvideohub').findInitialPosition([owl]),
    'its video had never loaded',
  ).toMatchObject(second)
  // capture changes only the store's current position. The 900 seconds reach the list on unmount,
  // which puts that position first.
  main.capture({ ...second, current_time_seconds: 900 })
  main.unmount()
  expect(open('kodik').findInitialPosition([owl]), 'the exact position').toMatchObject({
    ...second,
    current_time_seconds: 900,
  })
})

test('a position counts once the viewer has played there, and late events of another episode don’t', () => {
  const player = open('kodik')
  const save = (position: PlayerPosition, is_finished = false) =>
    player.save({ ...position, is_finished, duration_seconds: 1420 }, '')
  const next = () => open('kodik').findInitialPosition([owl])
  // activate leaves the list untouched, so the look-up falls back to the first episode.
  player.activate(second)
  expect(next(), 'a watch room’s episode doesn’t count').toMatchObject({ source_id: 'a' })
  save({ ...second, current_time_seconds: 800 })
  // The second episode is still the current one, so this save is dropped and 800 seconds remain.
  save({ ...second, source_id: 'a', episode_number: '1' })
  expect(next()).toMatchObject({ ...second, current_time_seconds: 800 })
  player.choose({ ...second, source_id: 'a', episode_number: '1', current_time_seconds: 0 }, owl)
  save({ ...second, source_id: 'a', episode_number: '1', current_time_seconds: 1420 }, true)
  expect(next(), 'the first episode was finished').toMatchObject({
    ...second,
    current_time_seconds: 0,
  })
})

test.each([
  ['resumes there', true],
  ['is told about it if the video plays here', false],
])(
  'a viewer who has watched with another provider on another device %s',
  async (_what, isPaused) => {
    const showError = vi.spyOn(toast, 'error').mockReturnValue('')
    const savedPosition = (
      provider: PlayerProvider,
      revision: string,
      current_time_seconds: number,
    ) => {
      const episode = { source_id: `${provider}:${'0f'.repeat(32)}`, season_number: '1' }
      const time = { current_time_seconds, is_finished: false, duration_seconds: 1420 }
      const position = { ...episode, episode_number: '2', ...time }
      return { provider, revision, position, updated_at: '2026-01-05T10:00:00Z' }
    }
    // Takes a single digit, which completes the twelve digits of the last UUID group.
    const revisionOf = (number: number) => `0b0e6f5e-0000-0000-0000-00000000000${number}`
    const own = savedPosition('cdnvideohub', revisionOf(1), 100)
    client.setQueryData(watchStatsKeys.positions('mika', 5), [own])
    const player = open('cdnvideohub', 'mika')
    // The newest revision is already cached, so the result is null whether or not the video is
    // paused.
    api.answer([own])
    expect(await player.adoptNewerPosition(() => isPaused)).toBe(null)

    const newer = savedPosition('kodik', revisionOf(2), 900)
    // The newer entry must come first, since only the first one is compared with the cached
    // revisions.
    api.answer([newer, own])
    const position = await player.adoptNewerPosition(() => isPaused)
    expect(position).toEqual(isPaused ? newer.position : null)
    expect(showError).toHaveBeenCalledTimes(isPaused ? 0 : 1)
    const known = client.getQueryData(watchStatsKeys.positions('mika', 5))
    expect(known, 'the positions are refetched').toEqual(isPaused ? undefined : [own])
  },
)
