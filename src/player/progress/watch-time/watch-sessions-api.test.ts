/*
 * Runs the two watch session calls against a fake API that is given each answer and records the
 * requests it gets. Each test first shows a valid exchange passing through unchanged, then spoils
 * the request or the answer and expects a rejection. An answer has to be set before the call that
 * consumes it.
 */
import { expect, test } from 'vitest'
import type { WatchProgressReport } from '@/shared/contracts/watch-sessions.contract'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import { WatchProgressContractError } from './contract-error'
import { reportWatchProgress, startWatchSession } from './watch-sessions-api'

const api = fakeApi()

/**
 * Mixes upper and lower case, and the calls below have to accept it as a session and as a user.
 */
const id = '0B0E6F5E-0000-0000-0000-00000000000a'
/**
 * The position equals the duration, 24 hours in seconds, so a film watched to its very end is
 * still valid.
 */
const playback = {
  current_time_seconds: 86_400,
  duration_seconds: 86_400,
  playback_rate: 2,
} as const
const report: WatchProgressReport = {
  ...playback,
  session_id: id,
  sequence: Number.MAX_SAFE_INTEGER,
  event: 'heartbeat',
  is_playing: true,
}
const result = {
  accepted_seconds: 15,
  total_watched_seconds: 15,
  is_completed: false,
  just_completed: false,
  experience_reward: null,
}

test('a report uses keepalive, and invalid requests and responses are rejected', async () => {
  api.answer(result)
  expect(await reportWatchProgress(report)).toEqual(result)
  const request = 'POST /me/watch-progress'
  expect(api.calls).toMatchObject([{ request, body: report, keepalive: true }])

  const refused = (problem: string) => new WatchProgressContractError(problem)
  // Each entry spoils one field of a valid report, so that field alone causes the refusal.
  for (const wrong of [{ sequence: 0 }, { playback_rate: 1.75 }, { duration_seconds: 0 }]) {
    const sent = reportWatchProgress({ ...report, ...wrong } as WatchProgressReport)
    await expect(sent).rejects.toThrow(refused('Некорректный отчёт просмотра'))
  }
  // Still the one call from the valid report: the three refused ones were never sent.
  expect(api.calls).toHaveLength(1)
  // A missing reward is refused, although null was accepted above.
  const { experience_reward: _, ...incomplete } = result
  api.answer(incomplete)
  await expect(reportWatchProgress(report)).rejects.toThrow(
    refused('Некорректный результат учёта просмотра'),
  )
})

test('a session needs the episode’s number, not its label', async () => {
  const start = {
    ...playback,
    user_id: id,
    anime_id: 5,
    episode_number: 7,
    provider: 'kodik' as const,
    source_id: `cdnvideohub:${'0f'.repeat(32)}`,
  }
  const session = { session_id: id, heartbeat_interval_seconds: 15 }
  api.answer(session)
  expect(await startWatchSession(start)).toEqual(session)
  // The cast gets the string past the compiler, to reach the check at run time.
  const labelled = { ...start, episode_number: '7' } as unknown as typeof start
  await expect(startWatchSession(labelled)).rejects.toThrow(
    'Некорректные параметры учёта просмотра',
  )
  api.answer({ ...session, heartbeat_interval_seconds: 1.5 })
  await expect(startWatchSession(start)).rejects.toThrow('Некорректная сессия учёта просмотра')
})
