/*
 * Keeps a joined room in step with the server over one socket. Incoming events pass through
 * handleEvent to the chat, the viewer count, the lifecycle or acceptRoom, which checks a room's
 * identity and version before the player sees it. The player's actions go the other way, through a
 * command queue that sends them on the same socket. Each opening of the connection starts afresh:
 * the queue, the count and the remote state are cleared and the chat history is fetched again.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { isSamePlayerSelection } from '@/player/common/player-selection'
import type { WatchPartyConfig, WatchRemoteState } from '@/player/watch-room/watch-party'
import type { RealtimeConnectionError } from '@/shared/api/errors/api-errors'
import { errorCodeMessage } from '@/shared/api/errors/error-messages'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import type { WatchRoomPayload, WatchServerEvent } from '@/shared/contracts/watch-rooms.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { useWatchRoomChat } from '../chat/use-watch-room-chat'
import { assertWatchRoomIdentity } from '../watch-room-identity'
import { useWatchRoomSocket } from './use-watch-room-socket'
import { WatchCommandQueue } from './watch-command-queue'

type WatchRoomLifecycle =
  | { status: 'active' }
  /** The host has closed the room. */
  | { status: 'finished' }
  /** The viewer has left the room in another tab or on another device. */
  | { status: 'left' }
  | { status: 'failed'; error: RealtimeConnectionError }

/** The server closes the sockets of users who have left the room with this code. */
const leftRoomCode = 4003

function lifecycleAfter(error: RealtimeConnectionError): WatchRoomLifecycle {
  // The cause may be something other than a CloseEvent, which has no code to compare. Such an
  // error, or a close with another code, counts as a failure.
  const hasLeft = error.cause instanceof CloseEvent && error.cause.code === leftRoomCode
  return hasLeft ? { status: 'left' } : { status: 'failed', error }
}

/** The realtime connection to a room: its state, chat and playback commands. */
export function useWatchRoomSession(
  initialRoom: WatchRoomPayload,
  currentUser: AccountProfileResponse,
) {
  const { id: roomId, anime_id: animeId } = initialRoom
  const currentUserId = currentUser.id
  const [room, setRoom] = useState(initialRoom)
  // Kept apart from the room, because it must stay the same object while the source does.
  const [watched, setWatched] = useState<WatchPartyConfig['watched']>(initialRoom.state)
  const [lifecycle, setLifecycle] = useState<WatchRoomLifecycle>({ status: 'active' })
  const [connectionError, setConnectionError] = useState<RealtimeConnectionError | null>(null)
  const [connectedCount, setConnectedCount] = useState<number | null>(null)
  const [pendingRemoteState, setPendingRemoteState] = useState<WatchRemoteState | null>(null)

  // These handlers use the queue and the chat, which are declared further down. That works because
  // they run on socket events, after the render has finished; a call during the render would
  // throw.
  const socket = useWatchRoomSocket({
    roomId,
    enabled: lifecycle.status === 'active',
    onMessage: handleEvent,
    onOpen() {
      // Must precede the first room state of the new connection: a version kept from the old one
      // could make the queue refuse it as outdated.
      queue.reset()
      setConnectionError(null)
      setConnectedCount(null)
      setPendingRemoteState(null)
      void chat.loadHistory()
    },
    onConnectionError(error) {
      setConnectionError(error)
      // After a retryable error the lifecycle stays active, which keeps the socket enabled, and
      // the error is shown until the next opening clears it.
      if (error.retryable) return
      // The server may close the socket of a room that has just ended: its status must stay "finished".
      setLifecycle((last) => (last.status === 'active' ? lifecycleAfter(error) : last))
    },
  })
  const { isConnected } = socket
  const chat = useWatchRoomChat({
    roomId,
    currentUser,
    historyLimit: room.chat_history_limit,
    onSendRaw: (body, message_id) => socket.sendRaw({ type: 'chat_message', message_id, body }),
  })
  const { markUnconfirmed } = chat
  // An effect event calls the latest markUnconfirmed without being a dependency, so the effect
  // runs when isConnected changes and not whenever the chat returns a new function.
  const loseConnection = useEffectEvent(markUnconfirmed)
  useEffect(() => {
    if (!isConnected) loseConnection()
  }, [isConnected])

  // The queue outlives the render that made it, so it reaches the socket through this ref.
  // Updating it in a layout effect after every commit keeps it from using the first render's
  // socket, whose isConnected would never change.
  const socketRef = useRef(socket)
  useLayoutEffect(() => {
    socketRef.current = socket
  })
  // The initialiser runs once per mount, so the key keeps the first room and user. Another room or
  // account needs a remount, which the key in WatchPartySection brings about.
  const [queue] = useState(
    () =>
      new WatchCommandQueue({
        key: `${roomId}:${currentUserId}`,
        canSend: () => socketRef.current.isConnected,
        send: (command) => socketRef.current.sendRaw(command),
      }),
  )

  function acceptRoom(next: WatchRoomPayload): void {
    // Throws for a wrong room, title or a missing viewer, before the queue or any state has
    // changed.
    assertWatchRoomIdentity(next, { roomId, animeId, currentUserId })
    const { state } = next
    // An older version is dropped whole, participants included. An equal one passes.
    if (!queue.acceptState(state)) return
    setRoom(next)
    // A seek within the same episode gives a new state but keeps this object, so the player can
    // tell it from a change of video.
    setWatched((current) => (isSameSource(current, state) ? current : state))
    // A new object even when the version is the same, so an accepted state is always passed on to
    // the player.
    setPendingRemoteState({ ...state, receivedAt: Date.now() })
  }

  function handleEvent(event: WatchServerEvent): void {
    switch (event.type) {
      case 'connected_count':
        setConnectedCount(event.connected_count)
        return
      case 'user_joined':
        setConnectedCount(event.connected_count)
        chat.addSystemMessage('joined', event.user)
        return
      case 'user_left':
        setConnectedCount(event.connected_count)
        chat.addSystemMessage('left', event.user)
        return
      case 'room_state':
        acceptRoom(event.room)
        return
      case 'command_result':
        // The state goes first, because the acknowledgement may send the next queued command,
        // which must carry the new version. If the result brings version 5, that command expects
        // 5; in the other order it would expect 4 and conflict.
        acceptRoom(event.room)
        queue.acknowledge(event)
        return
      case 'chat_message':
        chat.addIncomingMessage(event)
        return
      case 'room_finished':
        setLifecycle({ status: 'finished' })
        return
      case 'error': {
        const reason = errorCodeMessage(event.code)
        // An error may concern a message, a command or neither. The queue ignores a null command
        // id, so it needs no check here.
        if (event.message_id !== null) chat.rejectMessage(event.message_id, reason)
        queue.fail(event.command_id)
        toast.error(reason)
      }
    }
  }

  // Stays the same object when only the chat, the count or the connection changes, so those don't
  // hand the player a new configuration.
  const watchPartyConfig = useMemo<WatchPartyConfig>(
    () => ({
      watched,
      pendingRemoteState,
      onPlaybackCommand: (action) => queue.submit(action),
      // A function, as the queue isn't React state: the position is read at the moment of the
      // call.
      getRequestedPosition: () => queue.requestedPosition,
      currentUserId,
    }),
    [watched, pendingRemoteState, queue, currentUserId],
  )
  // Messages are held back until the history is ready, so a failed refetch shows none and not a
  // list with a gap.
  return {
    room,
    lifecycle,
    isConnected,
    connectionError,
    connectedCount,
    watchPartyConfig,
    retryConnection: socket.reconnect,
    chat: { ...chat, messages: chat.historyState.status === 'ready' ? chat.messages : [] },
  }
}

/**
 * Position, speed and version don't count: only the provider and the selection make a different
 * video.
 */
function isSameSource(one: WatchPartyConfig['watched'], other: WatchPartyConfig['watched']) {
  return one.provider === other.provider && isSamePlayerSelection(one.selection, other.selection)
}
