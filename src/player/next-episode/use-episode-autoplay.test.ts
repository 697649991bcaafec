/*
 * Runs the autoplay hook against a fake video and a hand-built catalog, and checks when playback
 * begins, is held back or is cancelled. The setup function renders the hook once and returns
 * helpers that rerender it with another source and emit the media events it waits for. The hook
 * starts a video only if the element is bound to the same source id and address as the catalog
 * names, so the helpers change both together. The table of cases replays a list of steps on one
 * player, makes the video playable and looks at whether it is paused.
 */
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { toast } from '@/shared/ui/toasts/toast'
import { bindVideo, FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerMediaSource } from '../common/player-media'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { useEpisodeAutoplay } from './use-episode-autoplay'

const sourceOf = (src: string): PlayerMediaSource => ({
  quality: '720',
  src,
  format: 'mp4',
  hls: null,
})

/** A paused player with the first of two episodes. */
async function openPlayer() {
  const fake = new FakeVideo()
  fake.loadMetadata(1420)
  const play = vi.spyOn(fake, 'play')
  const video = fake as unknown as HTMLVideoElement
  const pendingSeekRef = createPendingSeek()
  const chosen: string[] = []
  const optionsFor = (sourceId: string, source: PlayerMediaSource | null, videoError = false) => ({
    video,
    failed: videoError,
    inRoom: false,
    media: {
      videoError,
      // Reports success only while no saved position is pending, which is what makes the hook
      // defer "play".
      applyPendingSeek: () => pendingSeekRef.current === null,
      togglePlayback: () => (fake.paused ? void fake.play() : fake.pause()),
    },
    catalog: {
      pendingSeekRef,
      currentSource: source,
      activeSelection: { source_id: sourceId, season_number: '1', episode_number: sourceId },
      selectedSeason: 1,
      selectedEpisode: 7,
      // `push` returns the new length, so the stub reports every selection as successful and
      // records it, such as "2.0" for season 2, episode 0.
      selectEpisodeInSeason: (...place: number[]) => chosen.push(place.join('.')) > 0,
    } as unknown as PlayerCatalogModel,
  })
  const first = sourceOf('/1.mp4')
  bindVideo(fake, '1', first)
  const { result, rerender } = await renderHook(useEpisodeAutoplay, optionsFor('1', first))

  /** Replaces the source, which pauses the video. */
  async function load(src: string, sourceId = '1') {
    const source = sourceOf(src)
    // The rerender must come before the pause: the hook reads whether the old source was to play
    // while its effect is cleaned up. Pausing first would lose that intent.
    await rerender(optionsFor(sourceId, source))
    await act(async () => {
      fake.pause()
      // With 1 (metadata only) the hook refuses to start; it needs at least 3, and `canPlay` sets
      // 4.
      fake.readyState = 1
      bindVideo(fake, sourceId, source)
    })
  }
  async function canPlay() {
    fake.readyState = 4
    await act(async () => fake.emit('canplay'))
  }
  const pick = () =>
    act(async () => {
      // The selection sets the intent to play; the rerender then shows the new episode while its
      // source is still unknown.
      result().catalog.setSelectedEpisode(1)
      await rerender(optionsFor('2', null))
    })
  const breakOff = () => {
    // The pause removes the play request from the element, so only the error flag can tell the
    // next load to continue.
    fake.pause()
    return rerender(optionsFor('1', first, true))
  }
  return { result, fake, play, pendingSeekRef, chosen, load, canPlay, pick, breakOff }
}

test('a selected episode starts once, as soon as its own video can play', async () => {
  const { result, fake, play, load, canPlay, pick } = await openPlayer()
  await pick()
  expect(result().isStarting).toBe(true)
  await load('/2.mp4', '2')
  expect(play).not.toHaveBeenCalled()
  await canPlay()
  expect(result().isStarting).toBe(false)
  expect(play).toHaveBeenCalledTimes(1)
  // The first start cleared the intent, so another "canplay" must not undo this pause.
  fake.pause()
  await canPlay()
  expect(play).toHaveBeenCalledTimes(1)
})

test('another season starts with its first episode; selecting the current season keeps the episode', async () => {
  const { result, chosen } = await openPlayer()
  await act(async () => {
    result().catalog.setSelectedSeason(2)
    // The stub stays at season 1, episode 7, so this call yields "1.7", while season 2 falls back
    // to episode 0.
    result().catalog.setSelectedSeason(1)
  })
  expect(chosen).toEqual(['2.0', '1.7'])
})

type Player = Awaited<ReturnType<typeof openPlayer>>
const press = ({ result }: Player) => act(async () => result().togglePlayback())
const stall = ({ fake }: Player) => void Object.assign(fake, { readyState: 1 })
const breakOff = (player: Player) => player.breakOff()
const load = (player: Player) => player.load('/360.mp4')

test.each<[string, ((player: Player) => unknown)[], boolean]>([
  ['a playing video continues in another quality or dub', [press, load], true],
  ['a paused one stays paused', [press, press, load], false],
  ['a stalled one continues', [press, stall, load], true],
  ['a failed one continues', [press, breakOff, load], true],
  ['pausing works while the video is stalled', [press, stall, press, load], false],
  ['… and while it loads', [press, load, press], false],
  ['… and is kept for the next quality', [press, load, press, load], false],
  ['… and can be undone', [press, load, press, press], true],
])('%s', async (_case, steps, plays) => {
  const player = await openPlayer()
  // Steps run one after another because each depends on the state and effects left by the one
  // before.
  for (const step of steps) await step(player)
  await player.canPlay()
  expect(player.fake.paused).toBe(!plays)
})

test('"play" is deferred until the saved position is reached, and blocked autoplay is reported', async () => {
  const { result, fake, play, pendingSeekRef } = await openPlayer()
  const refused = vi.spyOn(toast, 'error').mockReturnValue('')
  play.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  pendingSeekRef.resumeAt(300)
  await act(async () => expect(result().deferPlay()).toBe(true))
  expect(play).not.toHaveBeenCalled()
  pendingSeekRef.applied()
  // Clearing the pending position renders nothing; this event makes the hook check again.
  await act(async () => fake.emit('seeked'))
  expect(play).toHaveBeenCalledTimes(1)
  expect(refused).toHaveBeenCalledWith(
    'Браузер не разрешил автозапуск. Нажмите «Воспроизвести» в плеере.',
    expect.anything(),
  )
  expect(result().deferPlay(), 'it can play immediately').toBe(false)
})
