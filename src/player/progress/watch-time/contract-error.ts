import type { Check } from '@/shared/contracts/check'

/** Client and server don't agree on what is said: trying again would change nothing. */
export class WatchProgressContractError extends TypeError {
  override readonly name = 'WatchProgressContractError'
}

export function requireContract<Value>(
  value: unknown,
  check: Check<Value>,
  problem: string,
): Value {
  if (!check(value)) throw new WatchProgressContractError(problem)
  return value
}
