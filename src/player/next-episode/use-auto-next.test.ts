/*
 * Runs useAutoNext on fake timers with a small sample release. watch() mounts the hook 20 seconds
 * before the end of the first episode, end() renders it again as ended, and pass() moves time
 * second by second. Selections are recorded instead of carried out, so the tests can check both
 * what is offered and what is chosen. The last table covers findNextNonFiller on the same kind of
 * release.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { sampleRelease } from '../dubs/catalog-sample'
import { clockStoppedAt } from '../media/playback-clock'
import { findNextNonFiller } from '../skips/use-filler-jump'
import { type AutoNextOptions, useAutoNext } from './use-auto-next'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/** Lets React render after each second. */
async function pass(seconds: number): Promise<void> {
  // The hook sets each timer in an effect after a render, so a single jump of several seconds
  // inside one act would fire only the first of them.
  for (let second = 0; second < seconds; second += 1) {
    await act(() => vi.advanceTimersByTimeAsync(1000))
  }
}

/** The first episode of a release, 20 seconds before its end. */
async function watch(episodes: string, more: Partial<AutoNextOptions> = {}) {
  const { seasons } = sampleRelease('Сова', episodes)
  const chosen: string[] = []
  // Names the same episode as indexes 0 and 0 in the options; the two have to be changed together.
  const selection = { source_id: 'a', season_number: '1', episode_number: '1' }
  const options: AutoNextOptions = {
    isEnded: false,
    selection,
    sourceNumbering: false,
    groupRecordings: false,
    clock: clockStoppedAt(1400),
    duration: 1420,
    isMovie: false,
    autoNextEnabled: true,
    selectedEpisode: 0,
    selectedSeason: 0,
    seasons,
    // Records indexes, not numbers: '0.1' is the second episode of the first season. Returning
    // true reports success.
    selectEpisodeInSeason(season, episode) {
      chosen.push(`${season}.${episode}`)
      return true
    },
    ...more,
  }
  const hook = await renderHook(useAutoNext, options)
  const ended = { ...options, isEnded: true, clock: clockStoppedAt(1420) }
  return {
    ...hook,
    options,
    chosen,
    end: () => hook.rerender(ended),
  }
}

// With a duration of 1420 the default clock leaves 20 seconds, inside the offer; 1389 leaves 31,
// just outside it. An empty offer means that no banner is shown.
test.each<[situation: string, episodes: string, more: Partial<AutoNextOptions>, offer: string]>([
  ['the next episode', '1/1:a 1/2:b', {}, '2 серия'],
  ['the next season', '1/1:a 2/1:b', {}, '1 серия, next season'],
  [
    'a release with its own numbering',
    '1/1:a 1/2:b',
    { sourceNumbering: true },
    '1 сезон, 2 серия',
  ],
  ['two recordings', '1/1:a 1/2:b 1/2:c', {}, 'Несколько записей'],
  ['nothing after a gap', '1/1:a 1/3:b', {}, ''],
  ['nothing after a movie', '1/1:a 1/2:b', { isMovie: true }, ''],
  ['nothing before the last half minute', '1/1:a 1/2:b', { clock: clockStoppedAt(1389) }, ''],
])('near the end of an episode: %s', async (_name, episodes, more, offer) => {
  const { result } = await watch(episodes, more)
  const { showNextEpisodeBanner, nextEpisodeLabel, isNextSeason } = result()
  const shown = nextEpisodeLabel + (isNextSeason ? ', next season' : '')
  expect(showNextEpisodeBanner ? shown : '').toBe(offer)
})

test('the next episode is selected once, five seconds after the end', async () => {
  const { result, chosen, end } = await watch('1/1:a 1/2:b')
  await end()
  expect(result()).toMatchObject({ showCountdownOverlay: true, countdown: 5 })
  await pass(4)
  expect(result().countdown).toBe(1)
  expect(chosen).toEqual([])
  await pass(1)
  // Ten more seconds would reveal a countdown that selects again.
  await pass(10)
  expect(chosen).toEqual(['0.1'])
})

test('seeking back cancels the countdown, and the viewer can cancel it for this episode', async () => {
  const { result, rerender, options, chosen, end } = await watch('1/1:a 1/2:b 1/3:c')
  await end()
  // Back to not ended, which drops the running countdown. The next end starts from 5 again.
  await rerender(options)
  await pass(10)
  await end()
  expect(result().countdown).toBe(5)
  await act(async () => result().cancelAutoNext())
  // The cancellation outlives a further end of the same episode.
  await end()
  await pass(10)
  expect(result()).toMatchObject({ showCountdownOverlay: false, showNextEpisodeBanner: false })
  expect(chosen).toEqual([])

  const selection = { source_id: 'b', season_number: '1', episode_number: '2' }
  // Another selection has its own decisions, so the countdown is allowed again.
  const next = { ...options, selection, selectedEpisode: 1 }
  await rerender(next)
  await rerender({ ...next, isEnded: true })
  expect(result().countdown).toBe(5)
})

// The last column is an index: 3 stands for episode 4.
test.each([
  ['the first episode that isn’t a filler', '1/1:a 1/2:b 1/3:c 1/4:d', '1 2 3', 3],
  ['nothing when an episode in between is unknown', '1/1:a 1/2:b 1/5:c', '1 2', null],
  ['nothing when only fillers follow', '1/1:a 1/2:b', '1 2', null],
  ['nothing when there are several recordings', '1/1:a 1/2:b 1/3:c 1/3:d', '1 2', null],
])('skipping fillers selects %s', (_name, episodes, fillers, episode) => {
  const isFiller = (number: number) => fillers.split(' ').includes(String(number))
  const next = findNextNonFiller({
    selectedEpisode: 0,
    selectedSeason: 0,
    seasons: sampleRelease('Сова', episodes).seasons,
    groupRecordings: false,
    fillerStatus: new Map([1, 2, 3, 4].map((number) => [number, isFiller(number)])),
  })
  expect(next?.episodeIndex ?? null).toBe(episode)
})
