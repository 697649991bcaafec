/*
 * Drives the source hook through a mounted query hook with the media resolver mocked, so that a
 * test decides what a token resolves to and when. Changing the hook's input stands for the viewer
 * moving between episodes. The query cache and the chosen quality live as long as the mounted
 * hook, so the order of rerenders, flushes and selections within a test matters. Flushing the
 * queries lets a settled answer reach the hook's result before it is checked.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { AppError } from '@/shared/api/errors/api-errors'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import type { PlayerMediaSource } from '../common/player-media'
import { sampleRelease } from '../dubs/catalog-sample'
import { resolvePlayerMedia } from '../sources/resolve-player-media'
import { useEpisodeSources } from './use-episode-sources'

vi.mock('../sources/resolve-player-media', () => ({ resolvePlayerMedia: vi.fn() }))
const resolve = vi.mocked(resolvePlayerMedia)
beforeEach(() => {
  // A reset drops implementations as well as recorded calls, so call counts and answers can't leak
  // from one test into the next.
  resolve.mockReset()
})

const [first, second, third] = sampleRelease('', '1/1:a 1/2:b 1/3:c').seasons[0]?.episodes ?? []
/**
 * The URL equals the quality, so checking `src` is enough to tell which file was picked.
 */
const files = (...qualities: string[]): PlayerMediaSource[] =>
  qualities.map((quality) => ({ quality, src: quality, format: 'mp4', hls: null }))
const stream: PlayerMediaSource[] = [
  {
    quality: '720',
    src: 'stream',
    format: 'hls',
    hls: {
      level: 0,
      height: 720,
      audioTracks: ['Сова', 'Лис'].map((name, id) => ({
        id,
        name,
        language: null,
        isDefault: false,
      })),
    },
  },
]
/**
 * Creates a new spy per call, which lets the last test tell the callback of one input from that of
 * the next.
 */
const input = (episode: typeof first, more: object = {}) => ({
  episode,
  embeddedAudioLabel: undefined,
  preferredAudio: null,
  onAudioPreferenceChange: vi.fn(),
  ...more,
})

test('the selected quality is kept for later episodes that have it', async () => {
  // The second episode's answer is released by hand, so the state between request and answer can
  // be checked.
  let answerSecond = () => {}
  const filesOfSecond = new Promise<PlayerMediaSource[]>((done) => {
    answerSecond = () => done(files('720', '480'))
  })
  resolve.mockImplementation(async (token) =>
    token === 'token of b' ? filesOfSecond : files('1440', '1080'),
  )
  const { result, rerender, unmount } = await renderQueryHook(useEpisodeSources, input(first))
  await flushQueries()
  expect(result().selectedQuality).toBe('1440')
  // Setting the quality updates React state, hence `act`: the next line reads the rerendered
  // result.
  await act(async () => result().setSelectedQuality('1080'))
  expect(result().currentSource?.src).toBe('1080')
  // 480 exists for the second episode only. The check throws before the state is set, so 1080
  // stays the wanted quality.
  expect(() => result().setSelectedQuality('480')).toThrow(new RangeError('Качество недоступно'))
  await rerender(input(second))
  expect(result()).toMatchObject({ loadingSources: true, sources: [], currentSource: null })
  answerSecond()
  await flushQueries()
  // The second episode has 720 and 480 but no 1080, so 720 is used. The wish for 1080 isn't
  // overwritten, which is why the third episode returns to it.
  expect(result()).toMatchObject({ loadingSources: false, selectedQuality: '720' })
  await rerender(input(third))
  await flushQueries()
  expect(result().selectedQuality).toBe('1080')
  await unmount()
})

test('a request is aborted when the episode is deselected, and repeated when it is selected again', async () => {
  // A promise that never settles keeps the request in flight while the episode is taken away.
  resolve.mockImplementation(() => new Promise(() => {}))
  const { result, rerender, unmount } = await renderQueryHook(useEpisodeSources, input(first))
  const [, signal] = resolve.mock.lastCall ?? []
  // Without an episode the query key changes and the old query loses its observer. TanStack Query
  // then aborts it, because its signal was passed on to the resolver.
  await rerender(input(undefined))
  expect(signal?.aborted).toBe(true)
  // The cancelled request must not show up as a failure.
  expect(result()).toMatchObject({ loadingSources: false, sourceFailure: null })
  await flushQueries()
  resolve.mockReset().mockResolvedValue(files('720'))
  await rerender(input(first))
  await flushQueries()
  // The reset above cleared the earlier call, so this one call is the repeated request.
  expect(resolve).toHaveBeenCalledOnce()
  expect(result().selectedQuality).toBe('720')
  await unmount()
})

test('a failure stays until the viewer retries', async () => {
  resolve.mockRejectedValue(new AppError('VIDEO_TITLE_BLOCKED', '', 451))
  const { result, unmount } = await renderQueryHook(useEpisodeSources, input(first))
  await flushQueries()
  const failure = { stage: 'source_api', kind: 'api', code: 'VIDEO_TITLE_BLOCKED', status: 451 }
  expect(result()).toMatchObject({ sourceFailure: failure, sourcesError: true, sources: [] })
  resolve.mockReset().mockResolvedValue(files('720'))
  // Both retries run before the request can settle. The second joins the first, so the resolver is
  // called once.
  await act(async () => {
    result().retrySources()
    result().retrySources()
  })
  await flushQueries()
  expect(resolve).toHaveBeenCalledOnce()
  expect(result()).toMatchObject({ sourceFailure: null, sourcesError: false })
  await unmount()
})

test('the current dub is remembered, and another one can be selected', async () => {
  resolve.mockResolvedValue(stream)
  // The label matches the stream's second track, which has id 1.
  const embedded = input(first, { embeddedAudioLabel: 'Лис' })
  const { result, rerender, unmount } = await renderQueryHook(useEpisodeSources, embedded)
  await flushQueries()
  const remember = embedded.onAudioPreferenceChange
  const fox = { label: 'Лис', language: null, trackName: 'Лис' }
  expect(remember).toHaveBeenLastCalledWith('a', fox)
  expect(result().selectedAudioTrack).toBe(1)
  // Needs no `act`: the hook passes the choice to the callback and changes no state of its own.
  result().selectAudioTrack(0)
  expect(remember).toHaveBeenLastCalledWith('a', { ...fox, label: 'Сова', trackName: 'Сова' })
  expect(() => result().selectAudioTrack(2)).toThrow(new RangeError('Озвучка недоступна'))

  // The same episode without an embedded label: a dub found in the stream is then not reported.
  const own = input(first)
  await rerender(own)
  await flushQueries()
  expect(own.onAudioPreferenceChange).not.toHaveBeenCalled()
  await unmount()
})
