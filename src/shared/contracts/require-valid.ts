import type { Check } from './check'

/** Passes the very same value on when it keeps its contract; otherwise nothing of it is used. */
export function requireValid<Value>(value: unknown, check: Check<Value>, problem: string): Value {
  if (!check(value)) throw new TypeError(problem)
  return value
}
