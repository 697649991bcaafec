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
  /** Shows no toast: the caller shows the error itself. */
  skipErrorHandler?: boolean
  /** A request of the session itself. It skips the `AuthInterceptor`. */
  sessionProbe?: boolean
}

/** Resolves to the successful response, its body unread. Throws an `AppError` for an error response. */
export async function apiRequest(
  method: string,
  path: string,
  body?: unknown,
  options: ApiRequestOptions = {},
): Promise<HttpReply> {
  const text =
    body === undefined ? undefined : encodeJson(body, 'API request body is not JSON serializable')
  const sentAt = performance.now()
  const response = await sendHttpRequest(`${apiOrigin()}/api/v1${path}`, method, text, options)
  const { status } = response
  if (!Number.isInteger(status) || status < 100 || status > 599) {
    throw new ApiProtocolError(status, new TypeError('Invalid HTTP status code'))
  }
  if (status >= 200 && status <= 299) return response

  const error = await readError(response, options.signal)
  if (status !== 401) {
    if (!options.skipErrorHandler) toastError(error)
  } else if (error.code === 'UNAUTHORIZED' && !options.sessionProbe) {
    await notifyUnauthorized(sentAt)
  }
  throw error
}

function readError(response: HttpReply, signal: AbortSignal | undefined): Promise<AppError> {
  return guardReply(response.status, signal, async () => {
    const detail = parseApiErrorPayload(await readJsonResponse(response, signal))
    const { code, message, retry_after_seconds: retryAfterSeconds } = detail
    return new AppError(code, message, response.status, retryAfterSeconds)
  })
}

/** The JSON is unchecked: the caller validates it against its contract. */
export async function requestJson(
  method: string,
  path: string,
  body?: unknown,
  options?: ApiRequestOptions,
): Promise<unknown> {
  const response = await apiRequest(method, path, body, options)
  if (response.status === 204 || response.status === 205) {
    throw new ApiProtocolError(response.status, new TypeError('JSON response is required'))
  }
  return readJsonResponse(response, options?.signal)
}

async function requestEmpty(
  method: string,
  path: string,
  body?: unknown,
  options?: ApiRequestOptions,
): Promise<void> {
  const response = await apiRequest(method, path, body, options)
  await guardReply(response.status, options?.signal, async () => {
    if (response.status !== 204) throw new TypeError('HTTP 204 response is required')
    await response.requireEmpty()
  })
}

type Read = (path: string, options?: ApiRequestOptions) => Promise<unknown>
type Write = (path: string, body?: unknown, options?: ApiRequestOptions) => Promise<unknown>

/** Waits for the session check while the session is stale: nothing may be sent in another person's name. */
async function withConfirmedSession<Result>(
  options: ApiRequestOptions = {},
  send: () => Promise<Result>,
): Promise<Result> {
  // Requests of a closing page can't wait. They contain their user's id, which the server compares.
  const sessionCheck = options.sessionProbe || options.keepalive ? undefined : confirmSession()
  if (sessionCheck) await sessionCheck
  return send()
}

const write =
  (method: string): Write =>
  (path, body, options) =>
    withConfirmedSession(options, () => requestJson(method, path, body, options))
const remove: Read = (path, options) => write('DELETE')(path, undefined, options)
const read: Read = (path, options) => requestJson('GET', path, undefined, options)
/** A request that only reads, but needs a body. */
const postQuery: Write = (path, body, options) => requestJson('POST', path, body, options)

/** Paths begin with "/". Encode their variable segments with `encodePathSegment`. */
export const apiClient = {
  get: read,
  postQuery,
  del: remove,
  post: write('POST'),
  patch: write('PATCH'),
  put: write('PUT'),
  /** For endpoints that respond with 204 and no body. */
  empty: (method: string, path: string, body?: unknown, options?: ApiRequestOptions) =>
    withConfirmedSession(options, () => requestEmpty(method, path, body, options)),
}
