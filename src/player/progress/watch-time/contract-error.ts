import type { Check } from '@/shared/contracts/check'

/** Client and server disagree about the data's shape, so a retry would be useless. */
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
