import { loadScript } from '@/shared/ui/on-demand/load-script'
import { toast } from '@/shared/ui/toasts/toast'
import { genericErrorText } from './api-errors'

/** Says what couldn't be done. Why stands below it. */
export class TitledError extends Error {
  override readonly name = 'FailedAction'

  constructor(title: string, cause: unknown) {
    super(title, { cause })
  }
}

/** Waits for a part of a command whose failure has a name of its own. */
export async function withErrorTitle<Result>(
  title: string,
  part: Promise<Result>,
): Promise<Result> {
  try {
    return await part
  } catch (error) {
    throw new TitledError(title, error)
  }
}

/** The texts load with the first failure. Without a connection there is no more to say than their last. */
async function describe(error: unknown): Promise<string> {
  try {
    return (await loadScript(() => import('./error-messages'))).describeError(error)
  } catch {
    return genericErrorText
  }
}

export async function toastError(error: unknown): Promise<void> {
  if (error instanceof TitledError) {
    toast.error(error.message, { description: await describe(error.cause) })
  } else toast.error(await describe(error))
}
