/*
 * Checks the quality and dub switch against a fake video element, with animation frames queued by
 * hand. A helper places the player at second 754 of a 720 source and renders the hook. The tests
 * then drive the hook's actions and compare the pending seek, the held frame and the canvas. The
 * frame's release is planned through an animation frame, so it can only happen where a test
 * flushes the queue.
 */
import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { bindVideo, FakeVideo } from '../../../../tests/support/unit/fake-video'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../../common/pending-seek'
import type { PlayerMediaSource } from '../../common/player-media'
import { useQualityAndAudioSwitch } from './use-quality-and-audio-switch'

const frames: (() => void)[] = []
beforeEach(() => {
  // push returns the new length, so the first callback gets handle 1 and sits at index 0.
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => frames.push(draw))
  // A cancelled callback is replaced, not removed: the handles given out later still point to
  // their own callbacks.
  vi.stubGlobal('cancelAnimationFrame', (frame: number) => frames.splice(frame - 1, 1, () => {}))
})
const nextFrame = () =>
  act(async () => {
    // splice empties the queue first, so a callback requested during the flush waits for the next
    // one.
    for (const draw of frames.splice(0)) draw()
  })

const episode = { source_id: 'seventh' } as never
const sourceOf = (quality: string): PlayerMediaSource => {
  // A set playlistAudio makes the hook treat a dub change as a new load that needs the position
  // restored.
  const playlistAudio = { id: 0, name: '', language: null, isDefault: true }
  return { quality, src: `/${quality}.mp4`, format: 'mp4', hls: null, playlistAudio }
}

/** A player at the 754th second of an episode. */
async function watch() {
  const fake = new FakeVideo()
  fake.loadMetadata(1400)
  Object.assign(fake, { currentTime: 754, paused: false, videoWidth: 1280, videoHeight: 720 })
  const video = fake as unknown as HTMLVideoElement
  const pendingSeekRef = createPendingSeek()
  const bind = (source: PlayerMediaSource) => bindVideo(fake, 'seventh', source)
  bind(sourceOf('720'))
  const setSelectedQuality = vi.fn()
  const catalog = {
    currentSource: sourceOf('720'),
    currentEpisode: episode,
    selectedQuality: '720',
    setSelectedQuality,
    selectedAudioTrack: 0,
    selectAudioTrack: vi.fn(),
    pendingSeekRef,
  }
  // The catalog's actions are mocks, so selectedQuality stays '720' throughout, and both '360' and
  // '480' count as changes.
  const input = { catalog, videoRef: { current: video }, failed: false }
  const { result, rerender } = await renderHook(useQualityAndAudioSwitch, input)
  const drawImage = vi.fn()
  const canvas = { hidden: true, width: 0, height: 0, getContext: () => ({ drawImage }) }
  result().qualityTransition.canvasRef.current = canvas as unknown as HTMLCanvasElement
  const fail = () => rerender({ ...input, failed: true })
  return { fake, bind, pendingSeekRef, setSelectedQuality, result, fail, drawImage, canvas }
}

test('the last frame stays until the new quality has reached the same position', async () => {
  const { fake, bind, pendingSeekRef, result, drawImage, canvas } = await watch()
  await act(async () => result().setSelectedQuality('720'))
  expect(result().qualityTransition.frame, 'unchanged quality').toBe(null)

  await act(async () => result().setSelectedQuality('360'))
  expect(result().qualityTransition.frame).toMatchObject({ time: 754, duration: 1400 })
  expect(pendingSeekRef.current).toBe(754)
  expect(canvas).toMatchObject({ hidden: false, width: 1280 })

  // The element now looks as if it had reloaded: paused at 0. A second capture would lose the
  // picture and the position of 754.
  Object.assign(fake, { currentTime: 0, paused: true })
  await act(async () => result().setSelectedQuality('480'))
  expect(drawImage, 'the first frame is kept').toHaveBeenCalledTimes(1)
  expect(result().qualityTransition.frame?.time).toBe(754)

  // The hold's duration is 1400, so 1500 is limited to 1400 - 1 = 1399.
  await act(async () => void result().qualityTransition.seek(1500))
  expect(pendingSeekRef.current, 'just before the end').toBe(1399)
  expect(result().qualityTransition.frame?.time).toBe(1399)

  // A new binding alone doesn't release the frame, because the seek to 1399 is still pending.
  await act(async () => void bind(sourceOf('480')))
  await nextFrame()
  expect(canvas.hidden, 'still seeking').toBe(false)
  pendingSeekRef.applied()
  fake.emit('seeked')
  await nextFrame()
  expect(canvas).toMatchObject({ hidden: true, width: 0 })
  expect(result().qualityTransition.frame).toBe(null)
})

test('an error hides the frame, and without a frame the quality isn’t changed', async () => {
  const { setSelectedQuality, result, fail, canvas } = await watch()
  await act(async () => result().setSelectedQuality('360'))
  await fail()
  expect(result().qualityTransition.frame).toBe(null)
  expect(canvas.hidden).toBe(true)

  const other = await watch()
  // Without a 2D context the capture throws, so the switch stops before it reaches the catalog.
  Object.assign(other.canvas, { getContext: () => null })
  await act(async () => other.result().setSelectedQuality('360'))
  // The one call comes from the first player's switch to '360'.
  expect(setSelectedQuality).toHaveBeenCalledTimes(1)
  expect(other.setSelectedQuality).not.toHaveBeenCalled()
})

test('a dub with its own URL continues at the same position', async () => {
  const { pendingSeekRef, result } = await watch()
  // Track 0 is already selected, so no seek is prepared.
  await act(async () => result().selectAudioTrack(0))
  expect(pendingSeekRef.current).toBe(null)
  await act(async () => result().selectAudioTrack(1))
  expect(pendingSeekRef.current).toBe(754)
  expect(result().qualityTransition.frame).toBe(null)
})
