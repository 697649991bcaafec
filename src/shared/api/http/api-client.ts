import { apiOrigin } from '@/shared/env'
import { ApiProtocolError, AppError, parseApiErrorPayload } from '../errors/api-errors'
import { toastError } from '../errors/toast-error'
import { confirmSession, notifyUnauthorized } from './auth-interceptor'
import { encodeJson } from './json'
import {
  guardReply,
  type HttpOptions,
  type HttpReply,
  readJsonResponse,
  sendHttpRequest,
} from './send-request'

export interface ApiRequestOptions extends HttpOptions {
  /** The caller reports a refusal itself: no toast. */
  skipErrorHandler?: boolean
  /** One of the session's own calls: it waits for no check, and its refusal is no news to the session. */
  sessionProbe?: boolean
}

/** Sends one call and returns its successful reply, unread. A refusal becomes an `AppError`. */
export async function apiRequest(
  method: string,
  path: string,
  body?: unknown,
  options: ApiRequestOptions = {},
): Promise<HttpReply> {
  const text =
    body === undefined ? undefined : encodeJson(body, 'API request body is not JSON serializable')
  const sentAt = performance.now()
  const reply = await sendHttpRequest(`${apiOrigin()}/api/v1${path}`, method, text, options)
  const { status } = reply
  if (!Number.isInteger(status) || status < 100 || status > 599) {
    throw new ApiProtocolError(status, new TypeError('Invalid HTTP status code'))
  }
  if (status >= 200 && status <= 299) return reply

  const error = await readRefusal(reply, options.signal)
  if (status !== 401) {
    if (!options.skipErrorHandler) toastError(error)
  } else if (error.code === 'UNAUTHORIZED' && !options.sessionProbe) {
    await notifyUnauthorized(sentAt)
  }
  throw error
}

function readRefusal(reply: HttpReply, signal: AbortSignal | undefined): Promise<AppError> {
  return guardReply(reply.status, signal, async () => {
    const detail = parseApiErrorPayload(await readJsonResponse(reply, signal))
    const { code, message, retry_after_seconds: retryAfterSeconds } = detail
    return new AppError(code, message, reply.status, retryAfterSeconds)
  })
}

/** The JSON of a successful reply, which the caller checks against its own contract. */
export async function requestJson(
  method: string,
  path: string,
  body?: unknown,
  options?: ApiRequestOptions,
): Promise<unknown> {
  const reply = await apiRequest(method, path, body, options)
  if (reply.status === 204 || reply.status === 205) {
    throw new ApiProtocolError(reply.status, new TypeError('JSON response is required'))
  }
  return readJsonResponse(reply, options?.signal)
}

async function requestNothing(
  method: string,
  path: string,
  body?: unknown,
  options?: ApiRequestOptions,
): Promise<void> {
  const reply = await apiRequest(method, path, body, options)
  await guardReply(reply.status, options?.signal, async () => {
    if (reply.status !== 204) throw new TypeError('HTTP 204 response is required')
    await reply.requireEmpty()
  })
}

type Read = (path: string, options?: ApiRequestOptions) => Promise<unknown>
type Write = (path: string, body?: unknown, options?: ApiRequestOptions) => Promise<unknown>

/** A command waits only while somebody else may be signed in by now. Else it goes out at once: its page may be closing. */
async function inViewersName<Reply>(
  options: ApiRequestOptions = {},
  send: () => Promise<Reply>,
): Promise<Reply> {
  // The last calls of a page that closes can't wait at all. They name their user, and the server compares.
  const doubt = options.sessionProbe || options.keepalive ? undefined : confirmSession()
  if (doubt) await doubt
  return send()
}

const write =
  (method: string): Write =>
  (path, body, options) =>
    inViewersName(options, () => requestJson(method, path, body, options))
const remove: Read = (path, options) => write('DELETE')(path, undefined, options)
const read: Read = (path, options) => requestJson('GET', path, undefined, options)
/** A question whose terms need a body. */
const ask: Write = (path, body, options) => requestJson('POST', path, body, options)

/** Every call of the site's API. Paths begin with "/"; their variable segments go through `encodePathSegment`. */
export const apiClient = {
  get: read,
  ask,
  del: remove,
  post: write('POST'),
  patch: write('PATCH'),
  put: write('PUT'),
  /** A command that the server answers with 204 and no body. */
  empty: (method: string, path: string, body?: unknown, options?: ApiRequestOptions) =>
    inViewersName(options, () => requestNothing(method, path, body, options)),
}
