/*
 * Sends one HTTP request with `fetch` or the native app's client, or answers it from a response
 * that the page has preloaded, and gives all three the shape of `HttpReply`. The body is read
 * later, through `readJson` or `requireEmpty`, so failures come in two stages: `guardTransport`
 * wraps the sending, and `guardReply` the reading. Whoever reads a reply without
 * `readJsonResponse` has to call `guardReply` to get an `ApiProtocolError`.
 */
import { ApiProtocolError, ApiTransportError } from '../errors/api-errors'
import { sendNativeRequest } from '../native/native-http'
import { isNativeShell } from '../native/platform'
import { decodeBase64Strict, decodeJsonUtf8 } from './json'
import { takePreloadedResponse } from './preloaded-responses'

export interface HttpOptions {
  signal?: AbortSignal | undefined
  cache?: 'no-store'
  /** The browser finishes the request even if the page is closed. */
  keepalive?: boolean
  headers?: Record<string, string>
}

/** A response of any status, its body unread. */
export interface HttpReply {
  status: number
  headers: Pick<Headers, 'get'>
  readJson: () => Promise<unknown>
  requireEmpty: () => Promise<void>
}

export async function sendHttpRequest(
  url: string,
  method: string,
  body: string | undefined,
  options: HttpOptions,
): Promise<HttpReply> {
  const { signal } = options
  const headers = new Headers(options.headers)
  headers.set('Accept', 'application/json')
  if (body !== undefined) headers.set('Content-Type', 'application/json')
  // The native client isn't given `options.cache`, so on that path this header alone carries the
  // request for fresh data.
  if (options.cache === 'no-store') headers.set('Cache-Control', 'no-store')

  signal?.throwIfAborted()
  const response = await guardTransport(
    () =>
      isNativeShell()
        ? sendNatively(url, method, body, headers)
        : sendWithFetch(url, method, body, headers, options),
    signal,
  )
  // The native client and a preloaded response don't get the signal, so an abort while they were
  // pending is noticed here.
  signal?.throwIfAborted()
  return response
}

async function sendWithFetch(
  url: string,
  method: string,
  body: string | undefined,
  headers: Headers,
  { signal, cache, keepalive }: HttpOptions,
): Promise<HttpReply> {
  // A preloaded response that resolves to undefined falls through to an ordinary `fetch`.
  const pending = method === 'GET' ? takePreloadedResponse(url) : undefined
  const preloaded = pending && (await pending)
  if (preloaded) {
    return {
      ...preloaded,
      readJson: async () => decodeJsonUtf8(preloaded.body),
      requireEmpty: async () => requireEmptyText(new TextDecoder().decode(preloaded.body)),
    }
  }
  // A redirect makes this `fetch` reject, so it ends as an `ApiTransportError` instead of being
  // followed.
  const response = await fetch(url, {
    method,
    headers,
    body: body ?? null,
    credentials: 'include',
    redirect: 'error',
    signal: signal ?? null,
    cache: cache ?? 'default',
    keepalive: keepalive ?? false,
  })
  return {
    status: response.status,
    headers: response.headers,
    // A fetched body can be consumed once, so call one of these two readers, a single time.
    readJson: async () => decodeJsonUtf8(await response.arrayBuffer()),
    requireEmpty: async () => requireEmptyText(await response.text()),
  }
}

async function sendNatively(
  url: string,
  method: string,
  body: string | undefined,
  headers: Headers,
): Promise<HttpReply> {
  const response = await sendNativeRequest({
    url,
    method,
    body,
    headers: Object.fromEntries(headers),
  })
  return {
    status: response.status,
    headers: { get: (name) => findHeader(response.headers, name) },
    readJson: async () => readNativeBody(response.data),
    requireEmpty: async () => requireEmptyText(response.data),
  }
}

/**
 * A string is taken for Base64: 'e30=' becomes the bytes of '{}', then an empty object. Other
 * values pass through as JSON that is already parsed, including null.
 */
function readNativeBody(data: unknown): unknown {
  if (typeof data === 'string') return decodeJsonUtf8(decodeBase64Strict(data))
  if (data === undefined) throw new TypeError('Native HTTP response is not encoded bytes')
  return data
}

/**
 * Ignores case, as `Headers.get` does, and likewise returns null for a missing header.
 */
function findHeader(headers: Record<string, string>, name: string): string | null {
  const wanted = name.toLowerCase()
  return Object.entries(headers).find(([key]) => key.toLowerCase() === wanted)?.[1] ?? null
}

/**
 * Native data that isn't a string fails here too, undefined included.
 */
function requireEmptyText(text: unknown): void {
  if (text !== '') throw new TypeError('HTTP 204 returned a body')
}

/** Turns network errors into `ApiTransportError`. An abort keeps its reason. */
export async function guardTransport<Result>(
  send: () => Promise<Result>,
  signal?: AbortSignal,
): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    signal?.throwIfAborted()
    throw new ApiTransportError(error)
  }
}

/** Turns errors while reading a response into `ApiProtocolError`. An abort keeps its reason. */
export async function guardReply<Result>(
  status: number,
  signal: AbortSignal | undefined,
  read: () => Promise<Result>,
): Promise<Result> {
  try {
    const result = await read()
    // This throw lands in the `catch` below, which throws the same reason again, unwrapped.
    signal?.throwIfAborted()
    return result
  } catch (error) {
    signal?.throwIfAborted()
    // An `ApiProtocolError` from `read` passes unchanged, so nested guards don't wrap it twice.
    throw error instanceof ApiProtocolError ? error : new ApiProtocolError(status, error)
  }
}

export function readJsonResponse(response: HttpReply, signal?: AbortSignal): Promise<unknown> {
  return guardReply(response.status, signal, async () => {
    // 'Application/JSON; charset=utf-8' is compared as 'application/json'. A missing header gives
    // undefined and is refused.
    const mediaType = response.headers.get('Content-Type')?.split(';')[0]?.trim().toLowerCase()
    if (mediaType !== 'application/json') {
      throw new TypeError('API response is not application/json')
    }
    return response.readJson()
  })
}
