import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import type { RealtimeConnectionError } from '../errors/api-errors'
import {
  createReconnectingSocket,
  type ReconnectingSocket,
  type ReconnectingSocketOptions,
} from './reconnecting-socket'

interface Options<Message> extends Omit<ReconnectingSocketOptions<Message>, 'onOpen'> {
  /** Names the other end, such as a user or a room. Without one there is no connection. */
  key: unknown
  enabled: boolean
  onOpen?: () => void
}

/** A component's live connection: a new one for every key, and again when the page comes back to life. */
export function useReconnectingWebSocket<Message>(options: Options<Message>) {
  const { key, enabled } = options
  const [attempt, setAttempt] = useState(0)
  // Everything that a connection does is tied to the owner it was made for.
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
    const startAgain = (event: PageTransitionEvent) => {
      if (event.persisted) setAttempt((count) => count + 1)
    }
    const checkWhenSeen = () => {
      if (document.visibilityState === 'visible') socket.check()
    }
    const leaving = new AbortController()
    const listen = { signal: leaving.signal }
    window.addEventListener('pagehide', socket.stop, listen)
    window.addEventListener('pageshow', startAgain, listen)
    window.addEventListener('online', socket.check, listen)
    window.addEventListener('visibilitychange', checkWhenSeen, listen)
    return () => {
      leaving.abort()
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
