import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { toast } from '@/shared/ui/toast'
import { bindVideo, FakeVideo } from '../../../tests/fake-video'
import { runHook } from '../../../tests/run-hook'
import { sampleRelease } from '../dubs/catalog-sample'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { createPendingSeek } from '../terms/pending-seek'
import type { PlayerMediaSource } from '../terms/player-media'
import { useEpisodeAutoplay } from './use-episode-autoplay'

const sourceOf = (src: string): PlayerMediaSource => ({
  quality: '720',
  src,
  format: 'mp4',
  hls: null,
})

/** A release of two episodes, the first of them bound and ready to play. */
async function openPlayer() {
  const fake = new FakeVideo()
  fake.loadMetadata(1420)
  const play = vi.spyOn(fake, 'play')
  const video = fake as unknown as HTMLVideoElement
  const pendingSeekRef = createPendingSeek()
  const optionsFor = (episode: number, source: PlayerMediaSource | null) => ({
    catalog: {
      translations: [sampleRelease('Сова', '1/1:a 1/2:b')],
      selectedTranslation: 0,
      selectedSeason: 0,
      pendingSeekRef,
      currentSource: source,
      activeSelection: {
        source_id: episode === 0 ? 'a' : 'b',
        season_number: '1',
        episode_number: String(episode + 1),
      },
    } as PlayerCatalogModel,
    video,
    failed: false,
    inRoom: false,
    applyPendingSeek: () => pendingSeekRef.current === null,
    selectEpisode: () => true,
    selectAudioTrack: () => {},
    selectTranslation: () => ({ source_id: 'b', season_number: '1', episode_number: '2' }),
  })
  const bind = (sourceId: string, source: PlayerMediaSource) => bindVideo(fake, sourceId, source)
  const first = sourceOf('/a.mp4')
  bind('a', first)
  const hook = await runHook(useEpisodeAutoplay, optionsFor(0, first))
  return { ...hook, optionsFor, bind, first, fake, play, pendingSeekRef }
}

test('an episode that is picked starts once, as soon as its own video can play', async () => {
  const { result, rerender, optionsFor, bind, fake, play } = await openPlayer()
  await act(async () => {
    result().choices.setSelectedEpisode(1)
    await rerender(optionsFor(1, null))
  })
  fake.emit('canplay')
  expect(play).not.toHaveBeenCalled()

  const second = sourceOf('/b.mp4')
  await rerender(optionsFor(1, second))
  fake.readyState = 1
  bind('b', second)
  expect(play).not.toHaveBeenCalled()
  fake.readyState = 4
  fake.emit('canplay')
  expect(play).toHaveBeenCalledTimes(1)
  fake.pause()
  fake.emit('canplay')
  expect(play).toHaveBeenCalledTimes(1)
})

test.each([true, false])('a film that is on (%s) stays so in another dub', async (isOn) => {
  const { result, rerender, optionsFor, bind, fake, play } = await openPlayer()
  if (isOn) await fake.play()
  play.mockClear()
  await act(async () => {
    result().choices.setSelectedTranslation(1)
    await rerender(optionsFor(1, null))
  })
  fake.pause()
  const second = sourceOf('/b.mp4')
  bind('b', second)
  await rerender(optionsFor(1, second))
  expect(play).toHaveBeenCalledTimes(isOn ? 1 : 0)
})

test('a video that broke off goes on when it is asked for again', async () => {
  const { result, rerender, optionsFor, bind, first, play } = await openPlayer()
  await rerender({ ...optionsFor(0, first), failed: true })
  await act(async () => result().playWhenReady())
  expect(play).not.toHaveBeenCalled()
  const again = { ...first }
  bind('a', again)
  await rerender(optionsFor(0, again))
  expect(play).toHaveBeenCalledTimes(1)
})

test('pressed too early, "play" waits for the saved place, and says so when the browser refuses', async () => {
  const { result, fake, play, pendingSeekRef } = await openPlayer()
  const refused = vi.spyOn(toast, 'error').mockReturnValue('')
  play.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  pendingSeekRef.resumeAt(300)
  await act(async () => expect(result().deferPlay()).toBe(true))
  expect(play).not.toHaveBeenCalled()
  pendingSeekRef.applied()
  await act(async () => fake.emit('seeked'))
  expect(play).toHaveBeenCalledTimes(1)
  expect(refused).toHaveBeenCalledWith(
    'Браузер не разрешил автозапуск. Нажмите «Воспроизвести» в плеере.',
    expect.anything(),
  )
  expect(result().deferPlay(), 'it can play at once').toBe(false)
})
