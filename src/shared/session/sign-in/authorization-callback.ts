/*
 * Collects the query's pairs, refuses repeated names, then lets the contract's guard judge the
 * resulting object.
 */
import { type AuthCallbackQuery, isAuthCallbackQuery } from '@/shared/contracts/auth.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** Accepts either a code or an error, without other or repeated parameters. */
export function parseAuthorizationCallback(
  query: Iterable<[name: string, value: string]>,
): AuthCallbackQuery {
  const parameters = [...query]
  // Must precede `Object.fromEntries`, which would silently keep the last duplicate:
  // `code=a&code=b` has 2 pairs but 1 name.
  if (new Set(parameters.map(([name]) => name)).size < parameters.length) {
    throw new TypeError('Authorization callback repeats a parameter')
  }
  const record: unknown = Object.fromEntries(parameters)
  return requireValid(record, isAuthCallbackQuery, 'Invalid authorization callback')
}
