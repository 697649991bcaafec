/*
 * Runs one user through two sessions of the same episode on a clock that the test moves by hand.
 * The first session covers playing, pausing and completing; the second shows that completion
 * outlives a session. The `report` helper numbers the reports and sends each one twice.
 */
import { expect, test } from 'vitest'
import type { WatchProgressReport } from '@/shared/contracts/watch-sessions.contract'
import { readLibrary } from '../library/library'
import { World } from '../state-and-clock'
import { openWatchSession, recordWatchProgress } from './watch-sessions'

const newUser = '0b0e6f5e-0000-0000-0000-0000000000ff'

test('watch time counts only during playback, and an episode is rewarded once', () => {
  const world = new World()
  const start = {
    user_id: newUser,
    anime_id: 101,
    episode_number: 1,
    provider: 'kodik' as const,
    source_id: `kodik:${'0f'.repeat(32)}`,
    duration_seconds: 100,
    playback_rate: 1 as const,
  }
  let sequence = 0
  let { session_id } = openWatchSession(world, { ...start, current_time_seconds: 0 })
  const report = (current_time_seconds: number, is_playing: boolean) => {
    sequence += 1
    const { duration_seconds, playback_rate } = start
    const playback = { current_time_seconds, duration_seconds, playback_rate, is_playing }
    const report: WatchProgressReport = { session_id, sequence, event: 'heartbeat', ...playback }
    const result = recordWatchProgress(world, newUser, report)
    // `toBe` compares identity, so the repeat must return the stored result, not an equal one
    // computed again.
    expect(recordWatchProgress(world, newUser, report)).toBe(result)
    return result
  }
  world.advance(40_000)
  expect(report(40, false)).toMatchObject({ accepted_seconds: 40, is_completed: false })
  // The previous report paused playback, so these 600 seconds add nothing.
  world.advance(600_000)
  // 95 is past 90% of the 100 seconds, which completes the episode although no time is accepted.
  const completed = report(95, true)
  expect(completed).toMatchObject({ accepted_seconds: 0, just_completed: true })
  expect(completed.experience_reward).toMatchObject({ kind: 'episode' })
  expect(readLibrary(world, newUser)).toMatchObject([{ anilist_id: 101, status: 'watching' }])

  session_id = openWatchSession(world, { ...start, current_time_seconds: 95 }).session_id
  // A new session expects its reports to start from 1 again.
  sequence = 0
  const repeated = { is_completed: true, just_completed: false, experience_reward: null }
  expect(report(99, true)).toMatchObject(repeated)
})
