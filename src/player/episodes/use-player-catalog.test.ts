/*
 * Runs the catalogue hook together with the real audio, selection and source hooks, and mocks the
 * three places where data comes in: the catalogue, the media resolver and the audio inventory. A
 * test arranges these answers, calls `open`, and then acts on the hook's result as a viewer would.
 * Answers have to be arranged before `open`, which flushes the first round of queries. In the
 * sample releases, `1/2:b` is season 1, episode 2 with the source id `b`.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '@/shared/api/errors/api-errors'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import { loadInventoryBySource } from '../audio-inventory/load-inventory'
import type { PlayerMediaSource } from '../common/player-media'
import { sampleInventory, sampleRelease } from '../dubs/catalog-sample'
import { resolvePlayerMedia } from '../sources/resolve-player-media'
import { findResumePosition } from './resume-position'
import { usePlayerCatalog } from './use-player-catalog'

/**
 * `vi.mock` calls are moved to the top of the module, so the spy they refer to has to be hoisted
 * as well.
 */
const fetchCatalog = vi.hoisted(() => vi.fn())
vi.mock('../sources/player-catalog-api', () => ({
  // Without retries a rejected fetch becomes an error at once, and one flush is enough to see it.
  playerCatalogQueryOptions: () => ({ queryKey: ['catalog'], queryFn: fetchCatalog, retry: false }),
}))
vi.mock('../sources/resolve-player-media', () => ({ resolvePlayerMedia: vi.fn() }))
vi.mock('../audio-inventory/load-inventory', () => ({ loadInventoryBySource: vi.fn() }))
const resolve = vi.mocked(resolvePlayerMedia)
const loadInventory = vi.mocked(loadInventoryBySource)

/**
 * Builds a stream whose track ids are the positions of the dubs: `streamOf('Сова', 'Лис')` gives
 * Сова id 0 and Лис id 1.
 */
const streamOf = (...dubs: string[]): PlayerMediaSource[] => {
  const audioTracks = dubs.map((name, id) => ({ id, name, language: null, isDefault: false }))
  const hls = { level: 0, height: 720, audioTracks }
  return [{ quality: '720', src: dubs.join(), format: 'hls', hls }]
}

beforeEach(() => {
  // This also removes the default answers, so they have to be set again after it.
  vi.resetAllMocks()
  resolve.mockResolvedValue([{ quality: '720', src: 'file', format: 'mp4', hls: null }])
  loadInventory.mockResolvedValue(sampleInventory({}))
})

const answer = (...translations: PlayerTranslation[]) =>
  fetchCatalog.mockImplementation(async () => ({ translations }))

async function open() {
  const positionStore = {
    ready: true,
    // Searches an empty history, so no saved position influences which episode opens first.
    findInitialPosition: (releases: readonly PlayerTranslation[]) =>
      findResumePosition([], 'kodik', releases),
    currentPositionRef: { current: null },
    activate: vi.fn(),
    choose: vi.fn(),
  }
  const hook = await renderQueryHook(usePlayerCatalog, {
    animeId: 1,
    provider: 'kodik',
    positionStore,
  })
  await flushQueries()
  return hook
}

const refused = new AppError('VIDEO_TITLE_BLOCKED', '', 451)
/**
 * Two videos share season 1, episode 1 while the release is numbered by its source. The table
 * below expects such a catalogue to be an error, not a missing title.
 */
const twice = sampleRelease('', '1/1:a 1/1:b', { episode_numbering: 'source' })
// Each row holds the end of the test's name, the arrangement and the expected status. A null
// status means that no catalogue problem is reported.
test.each<[string, () => void, string | null]>([
  ['has episodes', () => answer(sampleRelease('Сова', '1/1:a')), null],
  ['has no episodes', () => answer(), 'missing'],
  ['has no usable releases', () => answer(twice), 'error'],
  ['is blocked', () => fetchCatalog.mockRejectedValue(refused), 'blocked'],
  [
    'can’t be fetched',
    () => fetchCatalog.mockRejectedValue(new AppError('INTERNAL_ERROR', '', 500)),
    'error',
  ],
  [
    'is blocked when its source is resolved',
    () => {
      answer(sampleRelease('Сова', '1/1:a'))
      resolve.mockRejectedValue(refused)
    },
    'blocked',
  ],
  [
    'has a source that fails',
    () => {
      answer(sampleRelease('Сова', '1/1:a'))
      // A source failure other than a block belongs to the sources part of the result, so the
      // catalogue's status stays null.
      resolve.mockRejectedValue(new TypeError('broken'))
    },
    null,
  ],
])('a title that %s', async (_what, arrange, status) => {
  arrange()
  const { result, unmount } = await open()
  expect(result().status).toBe(status)
  await unmount()
})

test('a retry repeats only the failed inventory lookup, not the catalogue', async () => {
  // The embedded audio mode is what makes the hook look up the inventory.
  answer(sampleRelease('', '1/1:a', { audio_mode: 'embedded' }))
  loadInventory.mockRejectedValue(new TypeError('broken'))
  const { result, unmount } = await open()
  expect(result()).toMatchObject({ status: 'error', catalogError: new TypeError('broken') })
  loadInventory.mockResolvedValue(sampleInventory({}))
  // Forgets the first fetch but keeps its answer, so the last check counts fetches made by the
  // retry alone.
  fetchCatalog.mockClear()
  result().retryCatalog()
  await flushQueries()
  expect(result().status).toBe(null)
  expect(fetchCatalog).not.toHaveBeenCalled()
  await unmount()
})

test('the episode survives a new catalogue, and its source is resolved again', async () => {
  answer(sampleRelease('Сова', '1/1:a 1/2:b'))
  const { result, unmount } = await open()
  await act(async () => result().selectEpisodeInSeason(0, 1))
  await flushQueries()
  // Holds back the second catalogue until `arrive` is called, so the loading state can be checked.
  let arrive = () => {}
  fetchCatalog.mockImplementation(() => {
    const translations = [sampleRelease('Лис', '1/2:c'), sampleRelease('Сова', '1/1:a 1/2:b')]
    return new Promise((done) => {
      arrive = () => done({ translations })
    })
  })
  resolve.mockClear()
  result().retryCatalog()
  await flushQueries()
  // During the refetch the selection is withdrawn, and with it the episode whose sources were
  // loaded.
  expect(result()).toMatchObject({ status: 'loading', activeSelection: null, currentSource: null })
  arrive()
  await flushQueries()
  // The new catalogue lists Лис first, so Сова moves from index 0 to 1. The selection follows the
  // release and the episode rather than the old indices.
  expect(result()).toMatchObject({ status: null, selectedTranslation: 1, selectedEpisode: 1 })
  expect(result().activeSelection?.source_id).toBe('b')
  // Only the kept episode is resolved: the hook must not pass through the first episode on the
  // way.
  expect(resolve.mock.calls.map(([token]) => token)).toEqual(['token of b'])
  await unmount()
})

test('a dub selected within the video is kept for the next episodes', async () => {
  answer(sampleRelease('Озвучка', '1/1:a 1/2:b 1/3:c', { audio_mode: 'embedded' }))
  // The second video lacks Сова, and the third lists the same dubs as the first in reverse order.
  loadInventory.mockResolvedValue(
    sampleInventory({ a: 'Сова/ru Лис/ru', b: 'Лис/ru', c: 'Лис/ru Сова/ru' }),
  )
  resolve.mockImplementation(async (token) =>
    token === 'token of b' ? streamOf('Лис') : streamOf('Сова', 'Лис'),
  )
  const { result, unmount } = await open()
  // Joins the release title, the episode number and the playing track, so one check shows whether
  // all three agree.
  const playingDub = () => {
    const { audioTracks, selectedAudioTrack, currentTranslation, currentEpisode } = result()
    const dub = audioTracks.find(({ id }) => id === selectedAudioTrack)?.name
    return `${currentTranslation?.title} ${currentEpisode?.number}: ${dub}`
  }
  expect(playingDub()).toBe('Сова 1: Сова')
  // The single embedded release is offered as one release per dub, and Сова's has no second
  // episode.
  expect(result().episodes.map(({ number }) => number)).toEqual(['1', '3'])

  // Holds the number of resolver calls so far, to show that changing the dub within a video
  // resolves nothing again.
  const token = resolve.mock.calls.length
  await act(async () => result().selectAudioTrack(1))
  await flushQueries()
  expect(playingDub()).toBe('Лис 1: Лис')
  expect(resolve).toHaveBeenCalledTimes(token)
  // Index 1 is episode 2 here, because Лис has all three episodes.
  await act(async () => result().selectEpisodeInSeason(0, 1))
  await flushQueries()
  expect(playingDub()).toBe('Лис 2: Лис')

  // The second episode lacks this dub, so the viewer has to choose another one.
  const owl = result().audioChoices.find(({ preference }) => preference.label === 'Сова')
  await act(async () => result().setSelectedTranslation(0, owl))
  await flushQueries()
  expect(result()).toMatchObject({ selectionUnavailable: true, selectionChoice: 'unavailable' })
  expect(result().currentSource).toBe(null)
  // The same index now means episode 3, because Сова's list is 1 and 3.
  await act(async () => result().selectEpisodeInSeason(0, 1))
  await flushQueries()
  expect(playingDub()).toBe('Сова 3: Сова')
  await unmount()
})
