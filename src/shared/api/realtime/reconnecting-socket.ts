import { realtimeSocketConfig } from '@/shared/contracts/tables/realtime'
import { RealtimeConnectionError } from '../errors/api-errors'
import { encodeJson } from '../http/json'
import { terminalCloseCodeSet, toRealtimeConnectionError } from './connection-error'

const { normalCloseCode, pingIntervalMs, reconnectBaseDelayMs, reconnectMaxDelayMs } =
  realtimeSocketConfig

/** The server answers every ping. After this many without a sign of life the connection is given up. */
const unansweredPings = 2
/** How long the answer may take when there is reason to ask: the network is back, or the viewer is. */
const answerDeadlineMs = 5000

export interface ReconnectingSocketOptions<Message> {
  /** Makes a socket, which need not be open yet. Gives up when the signal fires. */
  connect: (signal: AbortSignal) => Promise<WebSocket>
  /** Null drops the frame; a frame that breaks the channel's contract throws. */
  parseMessage: (value: unknown) => Message | null
  onMessage: (message: Message) => void
  onOpen: () => void
  /**
   * Hears when the connection is lost and when it is given up, not of each attempt in between: the viewer is told
   * of a change, and what they have closed stays closed until the next one.
   */
  onConnectionError: (error: RealtimeConnectionError) => void
}

export interface ReconnectingSocket {
  /** Whether an open socket took the command. Nothing waits for a later one. */
  send: (command: unknown) => boolean
  /** Asks for a sign of life, and makes a new connection if none comes soon. */
  check: () => void
  stop: () => void
}

/**
 * One live connection to the server: JSON in text frames, a ping now and then, and new attempts
 * at growing intervals after every failure that may heal.
 */
export function createReconnectingSocket<Message>(
  options: ReconnectingSocketOptions<Message>,
): ReconnectingSocket {
  const { connect, parseMessage, onMessage, onOpen, onConnectionError } = options
  const stopping = new AbortController()
  const stopped = stopping.signal
  let socket: WebSocket | undefined
  let pingTimer: ReturnType<typeof setInterval> | undefined
  /** Regular pings since the last frame. */
  let unanswered = 0
  let answerTimer: ReturnType<typeof setTimeout> | undefined
  let reconnectTimer: ReturnType<typeof setTimeout> | undefined
  let reconnectDelay: number = reconnectBaseDelayMs
  let isLost = false

  function dropConnection(): void {
    clearInterval(pingTimer)
    endSilence()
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
    // The owner may have stopped us in answer.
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
    adopt(opening)
  }

  function adopt(adopted: WebSocket): void {
    socket = adopted
    // A socket that has been replaced may still report something: that is ignored.
    const whileCurrent =
      <Event>(handle: (event: Event) => void) =>
      (event: Event) => {
        if (socket === adopted && !stopped.aborted) handle(event)
      }
    adopted.onopen = whileCurrent(handleOpen)
    adopted.onmessage = whileCurrent(handleFrame)
    adopted.onclose = whileCurrent(handleClose)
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
    pingTimer = setInterval(pingRegularly, pingIntervalMs)
  }

  /** Only pings count, and no time: a hidden tab seldom gets to send one. */
  function pingRegularly(): void {
    if (unanswered >= unansweredPings) failSilently()
    else if (ping()) unanswered += 1
  }

  function check(): void {
    if (answerTimer !== undefined || !ping()) return
    answerTimer = setTimeout(failSilently, answerDeadlineMs)
  }

  const ping = () => send({ type: 'ping' })
  const failSilently = () => fail(new RealtimeConnectionError(true, new Error('No sign of life')))

  function endSilence(): void {
    unanswered = 0
    clearTimeout(answerTimer)
    answerTimer = undefined
  }

  function handleFrame({ data }: MessageEvent<unknown>): void {
    endSilence()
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
