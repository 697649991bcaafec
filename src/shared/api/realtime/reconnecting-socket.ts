import { realtimeSocketConfig } from '@/shared/contracts/tables/realtime'
import { RealtimeConnectionError } from '../errors/api-errors'
import { encodeJson } from '../http/json'
import { terminalCloseCodeSet, toRealtimeConnectionError } from './connection-error'

const { normalCloseCode, pingIntervalMs, reconnectBaseDelayMs, reconnectMaxDelayMs } =
  realtimeSocketConfig

/** The server responds to every ping. */
const maxUnansweredPings = 2
/** The heartbeat timeout of `check`. */
const checkTimeoutMs = 5000

export interface ReconnectingSocketOptions<Message> {
  /** The socket needn't be open yet. */
  connect: (signal: AbortSignal) => Promise<WebSocket>
  /** Null ignores the message. Throws for an invalid one, which ends the connection. */
  parseMessage: (value: unknown) => Message | null
  onMessage: (message: Message) => void
  onOpen: () => void
  /**
   * Called when the connection is lost and when reconnecting ends for good, but not for failed attempts in between:
   * a toast that the viewer has dismissed shouldn't come back with each.
   */
  onConnectionError: (error: RealtimeConnectionError) => void
}

export interface ReconnectingSocket {
  /** False while disconnected. The command is dropped then, not queued. */
  send: (command: unknown) => boolean
  /** Sends a ping, and reconnects if nothing arrives in time. */
  check: () => void
  stop: () => void
}

/** A WebSocket for JSON messages, with a heartbeat, and a backoff between attempts to reconnect. */
export function createReconnectingSocket<Message>(
  options: ReconnectingSocketOptions<Message>,
): ReconnectingSocket {
  const { connect, parseMessage, onMessage, onOpen, onConnectionError } = options
  const stopping = new AbortController()
  const stopped = stopping.signal
  let socket: WebSocket | undefined
  let pingTimer: ReturnType<typeof setInterval> | undefined
  /** Regular pings since the last message. */
  let unansweredPings = 0
  let checkTimer: ReturnType<typeof setTimeout> | undefined
  let reconnectTimer: ReturnType<typeof setTimeout> | undefined
  let reconnectDelay: number = reconnectBaseDelayMs
  let isLost = false

  function dropConnection(): void {
    clearInterval(pingTimer)
    resetHeartbeat()
    clearTimeout(reconnectTimer)
    const dropped = socket
    socket = undefined
    dropped?.close(normalCloseCode)
  }

  function fail(error: RealtimeConnectionError): void {
    if (stopped.aborted) return
    dropConnection()
    if (!isLost || !error.retryable) onConnectionError(error)
    isLost = true
    // `onConnectionError` may have called `stop`.
    if (!error.retryable || stopped.aborted) return
    reconnectTimer = setTimeout(attempt, reconnectDelay)
    reconnectDelay = Math.min(reconnectMaxDelayMs, reconnectDelay * 2)
  }

  async function attempt(): Promise<void> {
    let opening: WebSocket
    try {
      opening = await connect(stopped)
    } catch (error) {
      fail(toRealtimeConnectionError(error))
      return
    }
    if (stopped.aborted) {
      opening.close(normalCloseCode)
      return
    }
    attach(opening)
  }

  function attach(next: WebSocket): void {
    socket = next
    // Ignores late events of a socket that has been replaced.
    const whileCurrent =
      <Event>(handle: (event: Event) => void) =>
      (event: Event) => {
        if (socket === next && !stopped.aborted) handle(event)
      }
    next.onopen = whileCurrent(handleOpen)
    next.onmessage = whileCurrent(handleFrame)
    next.onclose = whileCurrent(handleClose)
  }

  function handleOpen(): void {
    try {
      onOpen()
    } catch (error) {
      fail(new RealtimeConnectionError(false, error))
      return
    }
    if (!socket) return
    isLost = false
    reconnectDelay = reconnectBaseDelayMs
    pingTimer = setInterval(sendHeartbeat, pingIntervalMs)
  }

  /** Counts pings instead of time, because browsers throttle the timers of hidden tabs. */
  function sendHeartbeat(): void {
    if (unansweredPings >= maxUnansweredPings) failHeartbeat()
    else if (ping()) unansweredPings += 1
  }

  function check(): void {
    if (checkTimer !== undefined || !ping()) return
    checkTimer = setTimeout(failHeartbeat, checkTimeoutMs)
  }

  const ping = () => send({ type: 'ping' })
  const failHeartbeat = () => fail(new RealtimeConnectionError(true, new Error('No sign of life')))

  function resetHeartbeat(): void {
    unansweredPings = 0
    clearTimeout(checkTimer)
    checkTimer = undefined
  }

  function handleFrame({ data }: MessageEvent<unknown>): void {
    resetHeartbeat()
    try {
      if (typeof data !== 'string') throw new TypeError('Expected a text WebSocket message')
      const message = parseMessage(JSON.parse(data))
      if (message !== null) onMessage(message)
    } catch (error) {
      fail(new RealtimeConnectionError(false, error))
    }
  }

  function handleClose(event: CloseEvent): void {
    socket = undefined
    fail(new RealtimeConnectionError(!terminalCloseCodeSet.has(event.code), event))
  }

  function send(command: unknown): boolean {
    if (socket?.readyState !== WebSocket.OPEN) return false
    const text = encodeJson(command, 'WebSocket command is not JSON serializable')
    try {
      socket.send(text)
      return true
    } catch (error) {
      fail(toRealtimeConnectionError(error))
      return false
    }
  }

  function stop(): void {
    stopping.abort()
    dropConnection()
  }

  void attempt()
  return { send, check, stop }
}
