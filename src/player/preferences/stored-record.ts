import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'
import { safeLocalStorage } from '@/shared/ui/safe-local-storage'

/** A validated record in the browser's storage. Invalid data throws instead of being replaced. */
export function storedRecord<Value>(key: string, check: Check<Value>, problem: string) {
  return {
    /** Null when nothing is stored. */
    read(): Value | null {
      const text = safeLocalStorage().getItem(key)
      return text === null ? null : requireValid(JSON.parse(text), check, problem)
    },
    write(value: Value): void {
      safeLocalStorage().setItem(key, JSON.stringify(requireValid(value, check, problem)))
    },
  }
}
