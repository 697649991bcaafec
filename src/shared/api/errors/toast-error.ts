import { loadScript } from '@/shared/ui/on-demand/load-script'
import { toast } from '@/shared/ui/toasts/toast'
import { genericErrorText } from './api-errors'

/** Its toast has a title of its own, above the message of the cause. */
export class TitledError extends Error {
  override readonly name = 'TitledError'

  constructor(title: string, cause: unknown) {
    super(title, { cause })
  }
}

export async function withErrorTitle<Result>(
  title: string,
  promise: Promise<Result>,
): Promise<Result> {
  try {
    return await promise
  } catch (error) {
    throw new TitledError(title, error)
  }
}

/** The messages are lazily loaded. Offline that fails, and the generic text has to do. */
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
