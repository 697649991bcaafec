import type { Context, Handler } from 'hono'
import { Hono } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { Check } from '@/shared/contracts/check'
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'
import { apiPrefix } from './api-prefix'
import type { Faults } from './fault-injection'
import type { World } from './state-and-clock'
import type { WebSockets } from './websockets'

/** An error that the client gets as an error envelope. */
export class ApiError extends Error {
  readonly status: ContentfulStatusCode
  readonly code: ApiErrorCode
  readonly retryAfterSeconds: number | undefined

  constructor(status: ContentfulStatusCode, code: ApiErrorCode, retryAfterSeconds?: number) {
    super(code)
    this.status = status
    this.code = code
    this.retryAfterSeconds = retryAfterSeconds
  }
}

/** What a route's handler is given. `body` and `query` have passed the route's contracts. */
export interface Call<Body, Query> {
  world: World
  /** The path's parameters, percent-decoded. */
  params: Record<string, string>
  query: Query
  body: Body
  url: URL
  /** Hono's context, for cookies and headers. */
  http: Context
}

interface Route<Body, Query, Reply> {
  /** Contract of the body. A route without one accepts no body. */
  body?: Check<Body>
  /** Contract of the query, after `readQuery` has parsed it. */
  query?: Check<Query>
  /** Parses the query string. By default each parameter is one string. */
  readQuery?: (parameters: URLSearchParams) => unknown
  /** Contract of the response. A route without one responds with 204 and an empty body. */
  response?: Check<Reply>
  status?: ContentfulStatusCode
}

/** Parses a query string in which the named parameters are numbers. */
export function withNumbers(...names: string[]) {
  return (parameters: URLSearchParams): object =>
    Object.fromEntries(
      [...parameters].map(([name, text]) => [name, names.includes(name) ? Number(text) : text]),
    )
}

type RouteHandler<Body, Query, Reply> = (call: Call<Body, Query>) => Reply | Promise<Reply>
type Method = 'get' | 'post' | 'patch' | 'put' | 'delete'

export function errorResponse(refusal: ApiError): Response {
  const { status, code, retryAfterSeconds } = refusal
  const retry = retryAfterSeconds === undefined ? {} : { retry_after_seconds: retryAfterSeconds }
  return Response.json({ error: { code, message: code, ...retry } }, { status })
}

/** The mock API. Areas add their routes to it; requests and responses are validated with the client's own contracts. */
export class Api {
  readonly routes = new Hono()
  readonly world: World
  private readonly pending: { method: string; path: string; handler: Handler }[] = []

  constructor(world: World, faults: Faults) {
    this.world = world
    this.routes.use(async (context, next) => {
      const { pathname } = new URL(context.req.url)
      const fault = faults.take(context.req.method, pathname.slice(apiPrefix.length))
      if (fault?.delay) await new Promise((done) => setTimeout(done, fault.delay))
      if (fault?.status) {
        const { status, code = 'INTERNAL_ERROR', retryAfter } = fault
        return errorResponse(new ApiError(status, code, retryAfter))
      }
      return next()
    })
    this.routes.onError((error) => {
      if (error instanceof ApiError) return errorResponse(error)
      console.error(error)
      return errorResponse(new ApiError(500, 'INTERNAL_ERROR'))
    })
  }

  /** Adds a route outside the JSON contracts: a page or a file under the API's prefix. */
  raw(method: Method, path: string, handler: Handler): void {
    this.pending.push({ method: method.toUpperCase(), path, handler })
  }

  /** Registers the added routes. Literal segments win over parameters, in whatever order they were added. */
  mount(): void {
    const rank = ({ path }: { path: string }) => path.replaceAll(':', '\uffff')
    this.pending.sort((one, other) => (rank(one) < rank(other) ? -1 : 1))
    for (const { method, path, handler } of this.pending) this.routes.on(method, path, handler)
  }

  /** Adds a route. Path parameters are written `:name`. */
  on<Body = undefined, Query = Record<string, string>, Reply = void>(
    method: Method,
    path: string,
    route: Route<Body, Query, Reply>,
    handler: RouteHandler<Body, Query, Reply>,
  ): void {
    this.raw(method, path, async (http) => {
      const url = new URL(http.req.url)
      const query = route.readQuery
        ? route.readQuery(url.searchParams)
        : Object.fromEntries(url.searchParams)
      if (route.query && !route.query(query)) throw new ApiError(422, 'VALIDATION_ERROR')
      const text = await http.req.text()
      let body: unknown
      try {
        body = text === '' ? undefined : JSON.parse(text)
      } catch {
        throw new ApiError(400, 'VALIDATION_ERROR')
      }
      if (route.body ? !route.body(body) : body !== undefined) {
        throw new ApiError(422, 'VALIDATION_ERROR')
      }
      const call = { world: this.world, params: http.req.param(), query, body, url, http }
      const response = await handler(call as unknown as Call<Body, Query>)
      if (!route.response) return http.body(null, 204)
      if (!route.response(response)) {
        throw new Error(`${method.toUpperCase()} ${path} answers against its contract`)
      }
      return http.json(response as object, route.status ?? 200)
    })
  }
}

/** One area of the API: a module that adds routes and WebSocket endpoints. */
export type Area = (api: Api, sockets: WebSockets) => void
