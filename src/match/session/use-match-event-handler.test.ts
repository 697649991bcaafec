/*
 * Calls the session's event handler directly with server events and checks what it dispatches. The
 * hook is rendered for the user mika in session s, and a mock takes the place of the reducer's
 * dispatch.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { MatchedAnime, MatchServerEvent } from '@/shared/contracts/match.contract'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { parseMatchEvent, useMatchEventHandler } from './use-match-event-handler'

const dispatch = vi.fn()
/**
 * Renders the hook anew for each test, so no overlay timer is shared between them.
 */
const listen = async () =>
  (await renderHook(useMatchEventHandler, { sessionId: 's', userId: 'mika', dispatch })).result()
beforeEach(() => {
  // The overlay's three seconds pass by advancing this clock, with no real wait.
  vi.useFakeTimers()
  dispatch.mockClear()
})
afterEach(() => vi.useRealTimers())

const session = { id: 's', code: 'K7FQ2M', creator_id: 'mika', partner_id: 'rin' }

// Each case changes one field of a valid session, so that field alone causes the rejection.
test.each<[string, object]>([
  ['another session', { id: 'other' }],
  ['somebody else’s session', { creator_id: 'oleg' }],
  ['a partner who isn’t there', { partner_id: null }],
])('an event about %s is rejected', async (_name, difference) => {
  const { onMessage } = await listen()
  const event: MatchServerEvent = {
    type: 'partner_joined',
    session: { ...session, ...difference },
  }
  // The error must come before any dispatch, or a foreign session would reach the state.
  expect(() => onMessage(event)).toThrow(TypeError)
  expect(dispatch).not.toHaveBeenCalled()
})

test('the match overlay closes three seconds after the last match event', async () => {
  const { onMessage } = await listen()
  const match = { type: 'match', anilist_id: 5 } as MatchedAnime
  onMessage(match)
  vi.advanceTimersByTime(2000)
  // The second event at 2000 ms restarts the countdown. The overlay is still open at 4999 ms and
  // closes at 5000, not at 3000.
  onMessage(match)
  vi.advanceTimersByTime(2999)
  const cleared = { type: 'match_flash_cleared' }
  expect(dispatch).not.toHaveBeenCalledWith(cleared)
  vi.advanceTimersByTime(1)
  expect(dispatch).toHaveBeenCalledWith(cleared)
})

test("the partner's votes are ignored", async () => {
  const { onMessage } = await listen()
  onMessage({ type: 'vote_registered', user_id: 'rin', anilist_id: 5 })
  expect(dispatch).not.toHaveBeenCalled()
  // The same event with the viewer's own id gets through, so the user id makes the difference.
  onMessage({ type: 'vote_registered', user_id: 'mika', anilist_id: 5 })
  expect(dispatch).toHaveBeenCalledWith({ type: 'vote_registered', animeId: 5 })
  // A pong is valid but carries nothing to handle, hence null. An error event with nothing but its
  // type is malformed and throws.
  expect(parseMatchEvent({ type: 'pong' })).toBeNull()
  expect(() => parseMatchEvent({ type: 'error' })).toThrow('Некорректное событие')
})
