import type { ApiRequestOptions } from './api-client'

// What a call asks for stands last: its caller can't switch it off.

/** For a call without a toast: its caller shows a failure in place. */
export function withoutToast(options?: ApiRequestOptions): ApiRequestOptions {
  return { ...options, skipErrorHandler: true }
}

/** A quiet call whose reply never comes out of the browser's own cache. */
export function withoutCache(options?: ApiRequestOptions): ApiRequestOptions {
  return { ...options, skipErrorHandler: true, cache: 'no-store' }
}
