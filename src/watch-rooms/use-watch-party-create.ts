import { useEffect, useRef, useState } from 'react'
import type { WatchRoomCreateRequest } from '@/shared/contracts/watch-rooms.contract'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { buildWatchInvitePath } from './watch-invitation'
import { createWatchRoom } from './watch-rooms-api'

type WatchRoomCreateResult =
  | { status: 'created'; invitePath: string }
  /** Another room is being created already. */
  | { status: 'busy' }
  | { status: 'cancelled' }

/** Opens rooms, one at a time. What is under way is given up with another user or another `resetKey`. */
export function useWatchPartyCreate(resetKey: unknown) {
  const session = useAuthSession()
  const userId = session.user?.id
  const running = useRef<AbortController>(null)
  const [isCreating, setCreating] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: they say for whom and for what a room is created
  useEffect(
    () => () => {
      running.current?.abort()
      running.current = null
      setCreating(false)
    },
    [userId, resetKey],
  )

  async function createRoom(request: WatchRoomCreateRequest): Promise<WatchRoomCreateResult> {
    const creator = requireSessionUser(session)
    if (running.current) return { status: 'busy' }
    const own = new AbortController()
    running.current = own
    setCreating(true)
    try {
      const room = await createWatchRoom(request, own.signal)
      own.signal.throwIfAborted()
      if (room.creator_id !== creator.id || room.anime_id !== request.anime_id) {
        throw new TypeError('Created room does not match its authenticated creator and anime')
      }
      return { status: 'created', invitePath: buildWatchInvitePath(room) }
    } catch (error) {
      if (own.signal.aborted) return { status: 'cancelled' }
      throw error
    } finally {
      if (running.current === own) {
        running.current = null
        setCreating(false)
      }
    }
  }
  return { createRoom, isCreating }
}
