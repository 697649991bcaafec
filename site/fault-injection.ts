import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'

interface Fault {
  method?: string
  /** The path under the API's prefix: a text for exactly that one, or a pattern. */
  path: string | RegExp
  /** The answer to give in place of the real one, as an error envelope with `code`. */
  status?: ContentfulStatusCode
  code?: ApiErrorCode
  /** For how many seconds the client is told to ask no more. */
  pause?: number
  /** Milliseconds to wait before answering. */
  delay?: number
  /** How many requests it strikes; every one when absent. */
  times?: number
}

/** Failures that a journey asks for. */
export class Faults {
  private faults: Fault[] = []

  /** Returns what takes the fault back. */
  add(fault: Fault): () => void {
    const own = { ...fault }
    this.faults.push(own)
    return () => {
      this.faults = this.faults.filter((other) => other !== own)
    }
  }

  take(method: string, path: string): Fault | undefined {
    const fault = this.faults.find(
      (one) =>
        (one.method ?? method) === method &&
        (typeof one.path === 'string' ? one.path === path : one.path.test(path)) &&
        one.times !== 0,
    )
    if (fault?.times) fault.times -= 1
    return fault
  }
}
