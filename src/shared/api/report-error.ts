import { toast } from '@/shared/ui/toast'
import { somethingFailed } from './errors'

/** Says what couldn't be done. Why stands below it. */
export class FailedAction extends Error {
  override readonly name = 'FailedAction'

  constructor(title: string, cause: unknown) {
    super(title, { cause })
  }
}

/** The texts load with the first failure. Without a connection there is no more to say than their last. */
async function describe(error: unknown): Promise<string> {
  try {
    return (await import('./error-texts')).describeError(error)
  } catch {
    return somethingFailed
  }
}

export async function toastError(error: unknown): Promise<void> {
  if (error instanceof FailedAction) {
    toast.error(error.message, { description: await describe(error.cause) })
  } else toast.error(await describe(error))
}
