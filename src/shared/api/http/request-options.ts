import type { ApiRequestOptions } from './api-client'

// The helper's own options come last, so callers can't override them.

/** The caller shows errors in place. */
export function withoutToast(options?: ApiRequestOptions): ApiRequestOptions {
  return { ...options, skipErrorHandler: true }
}

/** Bypasses the browser's HTTP cache. Shows no toast either. */
export function withoutCache(options?: ApiRequestOptions): ApiRequestOptions {
  return { ...options, skipErrorHandler: true, cache: 'no-store' }
}
