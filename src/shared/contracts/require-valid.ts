import type { Check } from './check'

/** Returns the value unchanged, or throws if it is invalid. */
export function requireValid<Value>(
  value: unknown,
  check: Check<Value>,
  errorMessage: string,
): Value {
  if (!check(value)) throw new TypeError(errorMessage)
  return value
}
