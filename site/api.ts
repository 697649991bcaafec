import type { Context, Handler } from 'hono'
import { Hono } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { Check } from '@/shared/contracts/check'
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'
import { apiPrefix } from './api-prefix'
import type { Faults } from './fault-injection'
import type { World } from './state-and-clock'
import type { WebSockets } from './websockets'

/** A refusal that the client gets as an error envelope. */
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

/** What a route's rule is given. `body` and `query` have passed the route's own contracts. */
export interface Call<Body, Query> {
  world: World
  /** The variable segments of the path, percent-decoded. */
  params: Record<string, string>
  query: Query
  body: Body
  url: URL
  /** The framework's own context, for cookies and headers. */
  http: Context
}

interface Route<Body, Query, Reply> {
  /** What the body must be; a route without one takes no body. */
  body?: Check<Body>
  /** What the query must be, once `readQuery` has read it. */
  query?: Check<Query>
  /** How the query's texts become a record. By default each parameter is one text. */
  readQuery?: (parameters: URLSearchParams) => unknown
  /** What the reply must be; a route without one answers 204 with an empty body. */
  reply?: Check<Reply>
  status?: ContentfulStatusCode
}

/** Reads a query in which the named parameters are numbers. */
export function withNumbers(...names: string[]) {
  return (parameters: URLSearchParams): object =>
    Object.fromEntries(
      [...parameters].map(([name, text]) => [name, names.includes(name) ? Number(text) : text]),
    )
}

type Rule<Body, Query, Reply> = (call: Call<Body, Query>) => Reply | Promise<Reply>
type Method = 'get' | 'post' | 'patch' | 'put' | 'delete'

export function errorResponse(refusal: ApiError): Response {
  const { status, code, retryAfterSeconds } = refusal
  const retry = retryAfterSeconds === undefined ? {} : { retry_after_seconds: retryAfterSeconds }
  return Response.json({ error: { code, message: code, ...retry } }, { status })
}

/** The API of one site. Areas add their routes to it; both directions are checked by the client's contracts. */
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
        const { status, code = 'INTERNAL_ERROR', pause } = fault
        return errorResponse(new ApiError(status, code, pause))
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

  /** Puts the added routes in force. Literal segments win over variable ones, in whatever order they were added. */
  mount(): void {
    const rank = ({ path }: { path: string }) => path.replaceAll(':', '\uffff')
    this.pending.sort((one, other) => (rank(one) < rank(other) ? -1 : 1))
    for (const { method, path, handler } of this.pending) this.routes.on(method, path, handler)
  }

  /** Adds a route. Segments that vary are written `:name`. */
  on<Body = undefined, Query = Record<string, string>, Reply = void>(
    method: Method,
    path: string,
    promise: Route<Body, Query, Reply>,
    rule: Rule<Body, Query, Reply>,
  ): void {
    this.raw(method, path, async (http) => {
      const url = new URL(http.req.url)
      const query = promise.readQuery
        ? promise.readQuery(url.searchParams)
        : Object.fromEntries(url.searchParams)
      if (promise.query && !promise.query(query)) throw new ApiError(422, 'VALIDATION_ERROR')
      const text = await http.req.text()
      let body: unknown
      try {
        body = text === '' ? undefined : JSON.parse(text)
      } catch {
        throw new ApiError(400, 'VALIDATION_ERROR')
      }
      if (promise.body ? !promise.body(body) : body !== undefined) {
        throw new ApiError(422, 'VALIDATION_ERROR')
      }
      const call = { world: this.world, params: http.req.param(), query, body, url, http }
      const reply = await rule(call as unknown as Call<Body, Query>)
      if (!promise.reply) return http.body(null, 204)
      if (!promise.reply(reply)) {
        throw new Error(`${method.toUpperCase()} ${path} answers against its contract`)
      }
      return http.json(reply as object, promise.status ?? 200)
    })
  }
}

/** One area of the API: a module that adds its routes and sockets. */
export type Area = (api: Api, sockets: WebSockets) => void
