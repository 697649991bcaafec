import { type AuthCallbackQuery, isAuthCallbackQuery } from '@/shared/contracts/auth.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** What a sign-in returned with: a code to exchange, or its failure; nothing else and nothing twice. */
export function parseAuthorizationCallback(
  query: Iterable<[name: string, value: string]>,
): AuthCallbackQuery {
  const parameters = [...query]
  if (new Set(parameters.map(([name]) => name)).size < parameters.length) {
    throw new TypeError('Authorization callback repeats a parameter')
  }
  const record: unknown = Object.fromEntries(parameters)
  return requireValid(record, isAuthCallbackQuery, 'Invalid authorization callback')
}
