import { toast } from '@/shared/ui/toast'
import { describeError } from './error-texts'

/** Says what couldn't be done. Why stands below it. */
export class FailedAction extends Error {
  override readonly name = 'FailedAction'

  constructor(title: string, cause: unknown) {
    super(title, { cause })
  }
}

export function toastError(error: unknown): void {
  if (error instanceof FailedAction) {
    toast.error(error.message, { description: describeError(error.cause) })
  } else toast.error(describeError(error))
}
