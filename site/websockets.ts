/*
 * Routes HTTP upgrade requests to WebSocket handlers. Areas register paths with `on`; `upgrade`
 * picks the first matching route, completes the handshake and passes the open socket on with its
 * parameters and query. The remaining methods act on the sockets open at that moment, to imitate
 * failures or shut down.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { apiPrefix } from './api-prefix'
import type { World } from './state-and-clock'

interface SocketCall {
  world: World
  /** The path's parameters, percent-decoded. */
  params: Record<string, string>
  query: URLSearchParams
}

type SocketHandler = (socket: WebSocket, call: SocketCall) => void

/** WebSocket endpoints. Areas add them, and check their tickets. */
export class WebSockets {
  /**
   * With `noServer` it listens to nothing itself, so the HTTP server's upgrade events must be
   * passed to `upgrade`.
   */
  private readonly server = new WebSocketServer({ noServer: true })
  private readonly routes: { pattern: PathPattern; handler: SocketHandler }[] = []

  private readonly world: World

  constructor(world: World) {
    this.world = world
  }

  /** The path is relative to the API's prefix. */
  on(path: string, handler: SocketHandler): void {
    this.routes.push({ pattern: pathPattern(`${apiPrefix}${path}`), handler })
  }

  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    // `request.url` holds just a path and query, and `URL` needs a base to parse them.
    const url = new URL(request.url ?? '/', 'http://site')
    for (const { pattern, handler } of this.routes) {
      const params = pattern(url.pathname)
      if (!params) continue
      this.server.handleUpgrade(request, socket, head, (opened) => {
        handler(opened, { world: this.world, params, query: url.searchParams })
      })
      return
    }
    // An upgrade has no response object, so the reply is written to the raw socket.
    socket.end('HTTP/1.1 404 Not Found\r\n\r\n')
  }

  /** Stops sending, as a connection does that was lost without being closed. */
  muteAll(): void {
    // An own property hides the class's `send`. Messages from the client still arrive.
    for (const socket of this.server.clients) Object.assign(socket, { send: () => {} })
  }

  /** Terminates every connection, as a crashing server does. */
  dropAll(): void {
    for (const socket of this.server.clients) socket.terminate()
  }

  closeAll(code: number): void {
    for (const socket of this.server.clients) socket.close(code)
  }
}

type PathPattern = (pathname: string) => Record<string, string> | null

function pathPattern(path: string): PathPattern {
  const names = [...path.matchAll(/:(\w+)/g)].map((match) => match[1] as string)
  const pattern = new RegExp(`^${path.replaceAll(/:\w+/g, '([^/]+)')}$`)
  return (pathname) => {
    // For `/rooms/:id`, `/rooms/a%20b` gives `{ id: 'a b' }` and `/rooms/a/b` gives null. Decoding
    // follows matching, so an encoded slash stays within its parameter.
    const values = pattern.exec(pathname)?.slice(1)
    return values
      ? Object.fromEntries(
          names.map((name, index) => [name, decodeURIComponent(values[index] ?? '')]),
        )
      : null
  }
}
