/*
 * Joins a room on mount and again whenever the room, invitation, user or attempt changes, and
 * reports the progress as one state. A new run aborts the one before it.
 */
import { useCallback, useEffect, useState } from 'react'
import { ApiTransportError } from '@/shared/api/errors/api-errors'
import { onReconnectOrReturn } from '@/shared/api/http/on-reconnect'
import type { WatchRoomPayload } from '@/shared/contracts/watch-rooms.contract'
import { assertWatchRoomIdentity } from '../watch-room-identity'
import { joinWatchRoom } from '../watch-rooms-api'

type WatchJoinState =
  | { status: 'loading' }
  | { status: 'ready'; room: WatchRoomPayload }
  | { status: 'error'; error: unknown }

interface RoomJoinOptions {
  animeId: number
  roomId: string
  inviteToken: string | null
  currentUserId: string
}

export function useWatchRoomJoin(options: RoomJoinOptions) {
  const { animeId, roomId, inviteToken, currentUserId } = options
  const [state, setState] = useState<WatchJoinState>({ status: 'loading' })
  const [attempt, setAttempt] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt joins again
  useEffect(() => {
    const controller = new AbortController()
    const settle = (next: WatchJoinState) => {
      // An aborted run must not write its result, or a late answer for the previous room, or the
      // abort's own error, would replace the current state.
      if (!controller.signal.aborted) setState(next)
    }
    setState({ status: 'loading' })
    joinWatchRoom(roomId, inviteToken, controller.signal)
      .then((room) => {
        // If this throws, the `catch` below turns it into the error state, so a mismatched room
        // never becomes ready.
        assertWatchRoomIdentity(room, { roomId, animeId, currentUserId })
        settle({ status: 'ready', room })
      })
      .catch((error: unknown) => settle({ status: 'error', error }))
    return () => controller.abort()
  }, [animeId, roomId, inviteToken, currentUserId, attempt])

  const retry = useCallback(() => setAttempt((count) => count + 1), [])
  // Only transport errors are retried by themselves. The retry sets the state to loading, which
  // ends the subscription below.
  const isOffline = state.status === 'error' && state.error instanceof ApiTransportError
  useEffect(() => (isOffline ? onReconnectOrReturn(retry) : undefined), [isOffline, retry])
  return { state, retry }
}
