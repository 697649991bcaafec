import { toast } from '@/shared/ui/toast'
import { describeError } from './error-texts'

export function toastError(error: unknown): void {
  toast.error(describeError(error))
}
