import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'

interface Fault {
  method?: string
  /** The path under the API's prefix. */
  path: string | RegExp
  /** The status to respond with, in an error envelope with `code`. */
  status?: ContentfulStatusCode
  code?: ApiErrorCode
  /** Seconds for which the client is told not to retry. */
  retryAfter?: number
  /** Latency in milliseconds. */
  delay?: number
  /** How many requests fail; all of them if absent. */
  times?: number
}

/** Makes API requests fail or take long, for tests. */
export class Faults {
  private faults: Fault[] = []

  /** Returns a function that removes the fault. */
  add(fault: Fault): () => void {
    const added = { ...fault }
    this.faults.push(added)
    return () => {
      this.faults = this.faults.filter((other) => other !== added)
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
