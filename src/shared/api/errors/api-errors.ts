import {
  type ApiErrorCode,
  type ApiErrorDetail,
  isApiErrorResponse,
} from '@/shared/contracts/errors.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export const genericErrorText = 'Произошла ошибка. Попробуйте ещё раз.'

export const connectionLostText = 'Нет соединения. Пробуем снова…'

/** The server responded with an error code. */
export class AppError extends Error {
  override readonly name = 'AppError'
  readonly code: ApiErrorCode
  readonly status: number
  readonly retryAfterSeconds: number | null

  constructor(
    code: ApiErrorCode,
    message: string,
    status: number,
    retryAfterSeconds: number | null = null,
  ) {
    super(message)
    this.code = code
    this.status = status
    this.retryAfterSeconds = retryAfterSeconds
  }
}

/** The response breaks the API's contract. `status` is what the server sent. */
export class ApiProtocolError extends Error {
  override readonly name = 'ApiProtocolError'
  readonly status: number

  constructor(status: number, cause: unknown) {
    super('API response violates its HTTP contract', { cause })
    this.status = status
  }
}

/** No response arrived. */
export class ApiTransportError extends Error {
  override readonly name = 'ApiTransportError'

  constructor(cause: unknown) {
    super('API transport failed', { cause })
  }
}

/** A realtime connection was lost, or couldn't be opened. */
export class RealtimeConnectionError extends Error {
  override readonly name = 'RealtimeConnectionError'
  /** Whether the socket reconnects by itself. */
  readonly retryable: boolean

  constructor(retryable: boolean, cause: unknown) {
    super('Realtime connection failed', { cause })
    this.retryable = retryable
  }
}

/** The sign-in page was opened with an invalid `redirect`. */
export class AuthFlowError extends Error {
  override readonly name = 'AuthFlowError'

  constructor() {
    super('Sign-in cannot continue')
  }
}

/** The browser lacks or blocks an API that signing in needs. */
export class UnsupportedBrowserError extends Error {
  override readonly name = 'UnsupportedBrowserError'

  constructor() {
    super('Browser cannot hold a session')
  }
}

/** The browser blocks the session cookie. */
export class BlockedCookiesError extends Error {
  override readonly name = 'BlockedCookiesError'

  constructor() {
    super('Browser keeps no cookies')
  }
}

export function parseApiErrorPayload(value: unknown): ApiErrorDetail {
  return requireValid(value, isApiErrorResponse, 'Invalid API error payload').error
}

export function isAbortError(error: unknown): boolean {
  return error instanceof DOMException && error.name === 'AbortError'
}

export function isUnauthorizedError(error: unknown): boolean {
  return error instanceof AppError && error.code === 'UNAUTHORIZED'
}

/** Logs get only the name of an error: its message may hold private data. */
export function errorName(error: unknown): string {
  return error instanceof Error ? error.name : typeof error
}

/** The record is missing, private or needs a sign-in, so a retry wouldn't help. */
export function isUnavailableError(error: unknown): boolean {
  return (
    (error instanceof AppError || error instanceof ApiProtocolError) &&
    [401, 403, 404].includes(error.status)
  )
}

export function isNotFoundError(error: unknown): boolean {
  return error instanceof AppError && error.status === 404
}

/** The server would reject the same request again. */
export function isPermanentError(error: unknown): boolean {
  return (
    error instanceof AppError && error.status >= 400 && error.status <= 499 && error.status !== 429
  )
}

/** Network failures, rate limits and server errors: the same request may succeed later. */
export function isTransientError(error: unknown): boolean {
  if (error instanceof AppError && error.status === 429) return true
  if (error instanceof AppError || error instanceof ApiProtocolError) return error.status >= 500
  return error instanceof ApiTransportError
}
