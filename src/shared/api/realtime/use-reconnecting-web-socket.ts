/*
 * Keeps one reconnecting socket while the component is mounted, `enabled` is true and there is a
 * key. An object memoized from key, enabled and attempt stands for the connection: when it
 * changes, the effect stops the old socket and creates the next. The state and the ref hold that
 * same object, so comparing identities tells whether the current connection is open and whether
 * `send` may use the socket.
 */
import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import type { RealtimeConnectionError } from '../errors/api-errors'
import {
  createReconnectingSocket,
  type ReconnectingSocket,
  type ReconnectingSocketOptions,
} from './reconnecting-socket'

interface Options<Message> extends Omit<ReconnectingSocketOptions<Message>, 'onOpen'> {
  /** The user or room that the connection is for. There is no connection without one. */
  key: unknown
  enabled: boolean
  onOpen?: () => void
}

/** Connects anew when `key` changes, and when the page is restored from the back/forward cache. */
export function useReconnectingWebSocket<Message>(options: Options<Message>) {
  const { key, enabled } = options
  // Raising this replaces the socket although key and enabled stay the same.
  const [attempt, setAttempt] = useState(0)
  // Identifies a connection, so that its callbacks and its `send` never affect another one.
  const connection = useMemo(() => ({ key, enabled, attempt }), [key, enabled, attempt])
  // The connection that has opened, not a boolean: after a key change it differs from the current
  // one, so `isConnected` is false in that very render, before the effect has run.
  const [connected, setConnected] = useState<typeof connection>()
  const active = useRef<{ connection: typeof connection; socket: ReconnectingSocket }>(undefined)

  // Returns the function instead of calling it, so a socket keeps the `connect` it was created
  // with. The handlers below look up the latest options at each call, and new functions on a
  // render don't reconnect.
  const currentConnect = useEffectEvent(() => options.connect)
  const parseMessage = useEffectEvent((value: unknown) => options.parseMessage(value))
  const onMessage = useEffectEvent((message: Message) => options.onMessage(message))
  const onOpen = useEffectEvent(() => options.onOpen?.())
  const onConnectionError = useEffectEvent((error: RealtimeConnectionError) =>
    options.onConnectionError(error),
  )

  useEffect(() => {
    // The loose comparison covers undefined as well as null. A key of 0 still connects.
    if (!connection.enabled || connection.key == null) return
    const socket = createReconnectingSocket({
      connect: currentConnect(),
      parseMessage,
      onMessage,
      onOpen: () => {
        setConnected(connection)
        onOpen()
      },
      onConnectionError: (error) => {
        setConnected(undefined)
        onConnectionError(error)
      },
    })
    active.current = { connection, socket }
    // On an ordinary load the effect has already made the socket. After a restore, `pagehide` has
    // stopped it, and only a new attempt brings another.
    const reconnectWhenRestored = (event: PageTransitionEvent) => {
      if (event.persisted) setAttempt((count) => count + 1)
    }
    const checkWhenVisible = () => {
      if (document.visibilityState === 'visible') socket.check()
    }
    const listeners = new AbortController()
    const listen = { signal: listeners.signal }
    window.addEventListener('pagehide', socket.stop, listen)
    window.addEventListener('pageshow', reconnectWhenRestored, listen)
    window.addEventListener('online', socket.check, listen)
    window.addEventListener('visibilitychange', checkWhenVisible, listen)
    return () => {
      listeners.abort()
      active.current = undefined
      socket.stop()
    }
  }, [connection])

  const send = useCallback(
    (command: unknown) =>
      active.current?.connection === connection && active.current.socket.send(command),
    [connection],
  )
  const reconnect = useCallback(() => setAttempt((count) => count + 1), [])
  return { send, isConnected: connected === connection, reconnect }
}
