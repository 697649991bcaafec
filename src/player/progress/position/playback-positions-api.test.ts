/*
 * Checks the requests that the playback position functions send and the data they refuse, using a
 * fake API. One playback record serves both as a server response and as the source of request
 * fields, so it has to be valid in both directions.
 */
import { expect, test } from 'vitest'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import {
  fetchPlaybackHistory,
  removePlaybackHistoryEntry,
  savePlaybackPosition,
} from './playback-positions-api'

const api = fakeApi()

const id = '0b0e6f5e-0000-0000-0000-00000000000a'
/**
 * Values that must still be accepted: 86,400 seconds, no duration, and an episode number of 64
 * code points, which JavaScript counts as a length of 128.
 */
const playback = {
  provider: 'kodik' as const,
  revision: id,
  position: {
    source_id: `kodik:${'0f'.repeat(32)}`,
    season_number: '1',
    episode_number: '🦊'.repeat(64),
    current_time_seconds: 86_400,
    is_finished: false,
    duration_seconds: null,
  },
  updated_at: '2026-01-05T10:00:00Z',
}

test('the history contains each title once', async () => {
  const item = (animeId: number) => ({ anime: sampleAnime(animeId), playback })
  api.answer([item(1), item(2)])
  expect(await fetchPlaybackHistory()).toEqual([item(1), item(2)])
  // Each item is valid by itself. The list fails because three items have only two different title
  // ids.
  api.answer([item(1), item(2), item(1)])
  await expect(fetchPlaybackHistory()).rejects.toThrow('Invalid playback history response')
})

test('a removal contains the user and revision', async () => {
  const removal = { user_id: id, provider: playback.provider, revision: id }
  api.answerNothing()
  await removePlaybackHistoryEntry(5, removal)
  const request = 'DELETE /me/playback-positions/history/5'
  expect(api.calls).toMatchObject([{ request, body: removal, cache: 'no-store' }])
  // The malformed revision is refused before sending, so the number of calls below stays at one.
  await expect(removePlaybackHistoryEntry(5, { ...removal, revision: 'r1' })).rejects.toThrow(
    'Invalid playback history removal',
  )
  expect(api.calls).toHaveLength(1)
})

test('a save uses keepalive', async () => {
  const { position } = playback
  const save = { user_id: id, source_token: 't', revision: null, update_id: id, position }
  api.answer(playback)
  expect(await savePlaybackPosition(5, 'kodik', save)).toEqual(playback)
  const request = 'PUT /me/playback-positions/5/kodik'
  expect(api.calls).toMatchObject([{ request, body: save, keepalive: true }])
  // Half a second above the accepted 86,400, so the request's own validation fails, not that of
  // the response.
  const late = { ...save, position: { ...position, current_time_seconds: 86_400.5 } }
  await expect(savePlaybackPosition(5, 'kodik', late)).rejects.toThrow(
    'Invalid playback position request',
  )
})
