import {
  type ApiErrorCode,
  type ApiErrorDetail,
  isApiErrorResponse,
} from '@/shared/contracts/errors.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** What a viewer reads when no more is known. */
export const genericErrorText = 'Произошла ошибка. Попробуйте ещё раз.'

/** Tells that there is nothing to do but wait. */
export const connectionLostText = 'Нет соединения. Пробуем снова…'

/** The server refused, and said why. */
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

/** A reply came, but not one that the API may give. Its status stands as received. */
export class ApiProtocolError extends Error {
  override readonly name = 'ApiProtocolError'
  readonly status: number

  constructor(status: number, cause: unknown) {
    super('API response violates its HTTP contract', { cause })
    this.status = status
  }
}

/** No reply came. */
export class ApiTransportError extends Error {
  override readonly name = 'ApiTransportError'

  constructor(cause: unknown) {
    super('API transport failed', { cause })
  }
}

/** A live connection broke, or never stood. */
export class RealtimeConnectionError extends Error {
  override readonly name = 'RealtimeConnectionError'
  /** Whether the socket tries again by itself. */
  readonly retryable: boolean

  constructor(retryable: boolean, cause: unknown) {
    super('Realtime connection failed', { cause })
    this.retryable = retryable
  }
}

/** A sign-in that can't go on. */
export class AuthFlowError extends Error {
  override readonly name = 'AuthFlowError'

  constructor() {
    super('Sign-in cannot continue')
  }
}

/** The browser lacks or denies what a sign-in needs. */
export class UnsupportedBrowserError extends Error {
  override readonly name = 'UnsupportedBrowserError'

  constructor() {
    super('Browser cannot hold a session')
  }
}

/** The browser hasn't kept the cookie by which the server knows who has signed in. */
export class BlockedCookiesError extends Error {
  override readonly name = 'BlockedCookiesError'

  constructor() {
    super('Browser keeps no cookies')
  }
}

export function parseApiErrorPayload(value: unknown): ApiErrorDetail {
  return requireValid(value, isApiErrorResponse, 'Invalid API error payload').error
}

/** Somebody gave up waiting: nothing that a viewer has to hear of. */
export function isAbortError(error: unknown): boolean {
  return error instanceof DOMException && error.name === 'AbortError'
}

/** The server doesn't know who asks. */
export function isUnauthorizedError(error: unknown): boolean {
  return error instanceof AppError && error.code === 'UNAUTHORIZED'
}

/** All that is written to the console of a failure: its message may hold private data. */
export function errorName(error: unknown): string {
  return error instanceof Error ? error.name : typeof error
}

/** Whether a page should say that its record is missing, private or behind the sign-in, not that reading failed. */
export function isUnavailableError(error: unknown): boolean {
  return (
    (error instanceof AppError || error instanceof ApiProtocolError) &&
    [401, 403, 404].includes(error.status)
  )
}

/** Whether there is no such record. Anything else that goes wrong, being offline above all, says nothing of it. */
export function isNotFoundError(error: unknown): boolean {
  return error instanceof AppError && error.status === 404
}

/** The server has refused for good: the same call would be refused again. */
export function isPermanentError(error: unknown): boolean {
  return (
    error instanceof AppError && error.status >= 400 && error.status <= 499 && error.status !== 429
  )
}

/** The call got lost or came too soon, or the server is unwell: the same one may succeed another time. */
export function isTransientError(error: unknown): boolean {
  if (error instanceof AppError && error.status === 429) return true
  if (error instanceof AppError || error instanceof ApiProtocolError) return error.status >= 500
  return error instanceof ApiTransportError
}
