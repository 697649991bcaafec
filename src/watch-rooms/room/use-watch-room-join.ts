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

/** Takes a place in the room. */
export function useWatchRoomJoin(options: RoomJoinOptions) {
  const { animeId, roomId, inviteToken, currentUserId } = options
  const [state, setState] = useState<WatchJoinState>({ status: 'loading' })
  const [attempt, setAttempt] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt joins again
  useEffect(() => {
    const own = new AbortController()
    const settle = (next: WatchJoinState) => {
      if (!own.signal.aborted) setState(next)
    }
    setState({ status: 'loading' })
    joinWatchRoom(roomId, inviteToken, own.signal)
      .then((room) => {
        assertWatchRoomIdentity(room, { roomId, animeId, currentUserId })
        settle({ status: 'ready', room })
      })
      .catch((error: unknown) => settle({ status: 'error', error }))
    return () => own.abort()
  }, [animeId, roomId, inviteToken, currentUserId, attempt])

  const retry = useCallback(() => setAttempt((count) => count + 1), [])
  const isUnanswered = state.status === 'error' && state.error instanceof ApiTransportError
  useEffect(() => (isUnanswered ? onReconnectOrReturn(retry) : undefined), [isUnanswered, retry])
  return { state, retry }
}
