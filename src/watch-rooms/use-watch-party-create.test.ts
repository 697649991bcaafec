/*
 * Runs the room creation hook against a stubbed `fetch` whose response each test releases by hand,
 * so that a request can be examined while it is still pending. The mocked session, router and
 * toast modules work on variables at module level, which the tests change and inspect. The hooks
 * around the tests reset those variables and the recorded calls, so the order of the tests doesn't
 * matter.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/errors/toast-error'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { sampleRoom } from '@/shared/contracts/watch-room-sample'
import type { WatchRoomCreateRequest } from '@/shared/contracts/watch-rooms.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { renderQueryHook } from '../../tests/support/unit/render-query-hook'
import { useWatchPartyCreate } from './use-watch-party-create'

const viewer = sampleAccount()
/**
 * `vi.mock` is hoisted above the imports, so its factory must not read this variable itself. The
 * inner function reads it at each render, which lets a test replace the session between renders.
 */
let session: AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))
const navigate = vi.fn()
vi.mock('react-router', () => ({ useNavigate: () => navigate }))

const request: WatchRoomCreateRequest = {
  anime_id: 5,
  visibility: 'private',
  playback_state: {
    provider: 'kodik',
    source_token: null,
    current_time_seconds: 0,
    is_playing: false,
    playback_rate: 1,
  },
}
const { id, username, name, avatar, is_admin } = viewer
/**
 * The slash and the ampersand are deliberate: the expected path proves that both values are
 * encoded, as `a%2Fb` and `so%26so`.
 */
const room = sampleRoom({
  id: 'a/b',
  creator_id: id,
  invite_token: 'so&so',
  participants: [{ id, username, name, avatar, is_admin }],
  visibility: 'private',
})

/**
 * Set when the hook calls `fetch`, so a test may use it only after `createRoom`.
 */
let respond: (response: object) => void
let calls: number
let isAborted: boolean
beforeEach(() => {
  session = { status: 'authenticated', user: viewer }
  calls = 0
  isAborted = false
  // The promise settles only through `respond` or an abort. An abort rejects with the signal's
  // reason, as the real `fetch` does.
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    calls += 1
    return new Promise<Response>((resolve, reject) => {
      respond = (response) => resolve(Response.json(response, { status: 201 }))
      signal?.addEventListener('abort', () => {
        isAborted = true
        reject(signal.reason)
      })
    })
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
  // `navigate` and `toastError` are shared by the tests; calls left over from one would break the
  // `not.toHaveBeenCalled` checks of the next.
  vi.clearAllMocks()
})

test('one room is created at a time, and opened by its invite link', async () => {
  const { result } = await renderQueryHook(useWatchPartyCreate, 5 as number)
  // Both calls happen before the hook renders again, so the second one can't be stopped by a
  // rendered `isCreating`.
  await act(async () => {
    result().createRoom(request)
    result().createRoom(request)
  })
  expect(result().isCreating).toBe(true)
  await act(async () => respond(room))
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/anime/5?watchRoom=a%2Fb&watchInvite=so%26so')
  expect(calls).toBe(1)
  expect(result().isCreating).toBe(false)
})

test.each<[string, (rerender: (key: number) => Promise<void>) => Promise<void>]>([
  ['for another title', (rerender) => rerender(6)],
  [
    'for another viewer',
    (rerender) => {
      // The anime stays 5, so that the lost user alone has to cause the abort.
      session = { status: 'loading', user: null }
      return rerender(5)
    },
  ],
])('a running request is aborted %s', async (_name, change) => {
  const { result, rerender } = await renderQueryHook(useWatchPartyCreate, 5 as number)
  await act(async () => result().createRoom(request))
  await change(rerender)
  expect(isAborted).toBe(true)
  expect(result().isCreating).toBe(false)
  expect(navigate).not.toHaveBeenCalled()
  expect(toastError).not.toHaveBeenCalled()
})

test('a room that doesn’t match the request isn’t opened', async () => {
  const { result } = await renderQueryHook(useWatchPartyCreate, 5 as number)
  await act(async () => result().createRoom(request))
  // A valid room that differs from the request only in its anime: 6 instead of 5.
  await act(async () => respond({ ...room, anime_id: 6 }))
  expect(vi.mocked(toastError).mock.calls).toMatchObject([
    [{ message: expect.stringContaining('Created room') }],
  ])
  expect(navigate).not.toHaveBeenCalled()
})
