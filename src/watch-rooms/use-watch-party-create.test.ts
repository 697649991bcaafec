import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { sampleRoom } from '@/shared/contracts/watch-room-sample'
import type { WatchRoomCreateRequest } from '@/shared/contracts/watch-rooms.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { runHook } from '../../tests/run-hook'
import { useWatchPartyCreate } from './use-watch-party-create'

const viewer = sampleAccount()
let session: AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))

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
const room = sampleRoom({
  id: 'a/b',
  creator_id: id,
  invite_token: 'so&so',
  participants: [{ id, username, name, avatar, is_admin }],
  visibility: 'private',
})

let answer: (reply: object) => void
let calls: number
beforeEach(() => {
  session = { status: 'authenticated', user: viewer }
  calls = 0
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    calls += 1
    return new Promise<Response>((resolve, reject) => {
      answer = (reply) => resolve(Response.json(reply, { status: 201 }))
      signal?.addEventListener('abort', () => reject(signal.reason))
    })
  })
})
afterEach(() => vi.unstubAllGlobals())

test('one room is created at a time, and its invitation leads there', async () => {
  const { result } = await runHook(useWatchPartyCreate, 5 as number)
  let first: ReturnType<ReturnType<typeof result>['createRoom']> | undefined
  await act(async () => {
    first = result().createRoom(request)
  })
  expect(result().isCreating).toBe(true)
  expect(await result().createRoom(request)).toEqual({ status: 'busy' })
  await act(async () => answer(room))
  const created = await first
  expect(created).toEqual({
    status: 'created',
    invitePath: '/anime/5?watchRoom=a%2Fb&watchInvite=so%26so',
  })
  expect(calls).toBe(1)
  expect(result().isCreating).toBe(false)
})

test.each<[string, (rerender: (key: number) => Promise<void>) => Promise<void>]>([
  ['for another title', (rerender) => rerender(6)],
  [
    'for another viewer',
    (rerender) => {
      session = { status: 'loading', user: null }
      return rerender(5)
    },
  ],
])('what is under way is given up %s', async (_name, change) => {
  const { result, rerender } = await runHook(useWatchPartyCreate, 5 as number)
  let creation: ReturnType<ReturnType<typeof result>['createRoom']> | undefined
  await act(async () => {
    creation = result().createRoom(request)
  })
  await change(rerender)
  expect(await creation).toEqual({ status: 'cancelled' })
  expect(result().isCreating).toBe(false)
})

test('a room that isn’t the one asked for isn’t entered', async () => {
  const { result } = await runHook(useWatchPartyCreate, 5 as number)
  await act(async () => {
    const creation = expect(result().createRoom(request)).rejects.toThrow('Created room')
    await Promise.resolve()
    answer({ ...room, anime_id: 6 })
    await creation
  })
})
