/*
 * Plays a fake video with an opening from 90 to 180 and follows its position through a skip, a
 * seek back and a fresh start.
 */
import { act } from 'react'
import { expect, test } from 'vitest'
import { bindVideo, FakeVideo } from '../../../tests/support/unit/fake-video'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerMediaSource } from '../common/player-media'
import { useAutoSkip } from './use-auto-skip'

const source: PlayerMediaSource = { quality: '720', src: '/720.mp4', format: 'mp4', hls: null }

test('an opening is skipped once each time that it begins', async () => {
  const fake = new FakeVideo()
  const video = fake as unknown as HTMLVideoElement
  bindVideo(fake, 'seventh', source)
  await renderHook(useAutoSkip, {
    video,
    sourceId: 'seventh',
    mediaUrl: source.src,
    pendingSeekRef: createPendingSeek(),
    skipTimes: { op: { startTime: 90, endTime: 180 } },
    settings: { op: true, ed: false },
  })
  // The hook ignores a video that isn't ready or is paused, so both steps must come before the
  // first move.
  await act(async () => {
    fake.loadMetadata(1400)
    await fake.play()
  })
  const after = async (time: number) => {
    await act(async () => fake.moveTo(time))
    return fake.currentTime
  }
  expect(await after(89)).toBe(89)
  expect(await after(91), 'into the opening').toBe(180)
  // The hook remembers that it skipped to 180, so the position stays at 101.
  expect(await after(101), 'the viewer has seeked back into it').toBe(101)
  // A position before the start clears that memory, which lets the next entry skip again.
  expect(await after(80)).toBe(80)
  // Exactly 90 already counts as inside, as the start is inclusive.
  expect(await after(90), 'into it again').toBe(180)
})
