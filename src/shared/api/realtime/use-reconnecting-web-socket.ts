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
  const [attempt, setAttempt] = useState(0)
  // Identifies a connection, so that callbacks and `send` never act on another one.
  const owner = useMemo(() => ({ key, enabled, attempt }), [key, enabled, attempt])
  const [connectedOwner, setConnectedOwner] = useState<typeof owner>()
  const live = useRef<{ owner: typeof owner; socket: ReconnectingSocket }>(undefined)

  const currentConnect = useEffectEvent(() => options.connect)
  const parseMessage = useEffectEvent((value: unknown) => options.parseMessage(value))
  const onMessage = useEffectEvent((message: Message) => options.onMessage(message))
  const onOpen = useEffectEvent(() => options.onOpen?.())
  const onConnectionError = useEffectEvent((error: RealtimeConnectionError) =>
    options.onConnectionError(error),
  )

  useEffect(() => {
    if (!owner.enabled || owner.key == null) return
    const socket = createReconnectingSocket({
      connect: currentConnect(),
      parseMessage,
      onMessage,
      onOpen: () => {
        setConnectedOwner(owner)
        onOpen()
      },
      onConnectionError: (error) => {
        setConnectedOwner(undefined)
        onConnectionError(error)
      },
    })
    live.current = { owner, socket }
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
      live.current = undefined
      socket.stop()
    }
  }, [owner])

  const send = useCallback(
    (command: unknown) => live.current?.owner === owner && live.current.socket.send(command),
    [owner],
  )
  const reconnect = useCallback(() => setAttempt((count) => count + 1), [])
  return { send, isConnected: connectedOwner === owner, reconnect }
}
