import { ApiProtocolError, ApiTransportError } from '../errors/api-errors'
import { sendNativeRequest } from '../native/native-http'
import { isNativeShell } from '../native/platform'
import { decodeBase64Strict, decodeJsonUtf8 } from './json'
import { takePreloadedResponse } from './preloaded-responses'

export interface HttpOptions {
  signal?: AbortSignal | undefined
  cache?: 'no-store'
  /** Lets the browser finish the request after the page has gone. */
  keepalive?: boolean
  headers?: Record<string, string>
}

/** A reply of any status, its body unread. */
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
  if (options.cache === 'no-store') headers.set('Cache-Control', 'no-store')

  signal?.throwIfAborted()
  const reply = await guardTransport(
    () =>
      isNativeShell()
        ? sendThroughShell(url, method, body, headers)
        : sendThroughBrowser(url, method, body, headers, options),
    signal,
  )
  signal?.throwIfAborted()
  return reply
}

async function sendThroughBrowser(
  url: string,
  method: string,
  body: string | undefined,
  headers: Headers,
  { signal, cache, keepalive }: HttpOptions,
): Promise<HttpReply> {
  const answer = method === 'GET' ? takePreloadedResponse(url) : undefined
  const known = answer && (await answer)
  if (known) {
    return {
      ...known,
      readJson: async () => decodeJsonUtf8(known.body),
      requireEmpty: async () => requireNoText(new TextDecoder().decode(known.body)),
    }
  }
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
    readJson: async () => decodeJsonUtf8(await response.arrayBuffer()),
    requireEmpty: async () => requireNoText(await response.text()),
  }
}

async function sendThroughShell(
  url: string,
  method: string,
  body: string | undefined,
  headers: Headers,
): Promise<HttpReply> {
  const reply = await sendNativeRequest({
    url,
    method,
    body,
    headers: Object.fromEntries(headers),
  })
  return {
    status: reply.status,
    headers: { get: (name) => findHeader(reply.headers, name) },
    readJson: async () => readShellBody(reply.data),
    requireEmpty: async () => requireNoText(reply.data),
  }
}

function readShellBody(data: unknown): unknown {
  if (typeof data === 'string') return decodeJsonUtf8(decodeBase64Strict(data))
  if (data === undefined) throw new TypeError('Native HTTP response is not encoded bytes')
  return data
}

function findHeader(headers: Record<string, string>, name: string): string | null {
  const wanted = name.toLowerCase()
  return Object.entries(headers).find(([key]) => key.toLowerCase() === wanted)?.[1] ?? null
}

function requireNoText(text: unknown): void {
  if (text !== '') throw new TypeError('HTTP 204 returned a body')
}

/** Waits for the transport. What breaks there never was a reply, unless the caller gave up. */
export async function guardTransport<Result>(
  call: () => Promise<Result>,
  signal?: AbortSignal,
): Promise<Result> {
  try {
    return await call()
  } catch (error) {
    signal?.throwIfAborted()
    throw new ApiTransportError(error)
  }
}

/** Reads a reply. What breaks there breaks the HTTP contract, unless the caller gave up. */
export async function guardReply<Result>(
  status: number,
  signal: AbortSignal | undefined,
  read: () => Promise<Result>,
): Promise<Result> {
  try {
    const result = await read()
    signal?.throwIfAborted()
    return result
  } catch (error) {
    signal?.throwIfAborted()
    throw error instanceof ApiProtocolError ? error : new ApiProtocolError(status, error)
  }
}

export function readJsonResponse(reply: HttpReply, signal?: AbortSignal): Promise<unknown> {
  return guardReply(reply.status, signal, async () => {
    const mediaType = reply.headers.get('Content-Type')?.split(';')[0]?.trim().toLowerCase()
    if (mediaType !== 'application/json') {
      throw new TypeError('API response is not application/json')
    }
    return reply.readJson()
  })
}
