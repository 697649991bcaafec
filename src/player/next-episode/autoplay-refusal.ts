import { isAbortError } from '@/shared/api/errors'
import { toastError } from '@/shared/api/report-error'
import { toast } from '@/shared/ui/toast'

export function isAutoplayRefusal(error: unknown): boolean {
  return error instanceof DOMException && error.name === 'NotAllowedError'
}

/** Tells the viewer why a video that should play by itself doesn't. `toastId` names what a later start takes back. */
export function reportAutoplayRefusal(error: unknown, toastId?: string): void {
  if (isAbortError(error)) return
  if (isAutoplayRefusal(error)) {
    const text = 'Браузер не разрешил автозапуск. Нажмите «Воспроизвести» в плеере.'
    toast.error(text, toastId === undefined ? {} : { id: toastId })
  } else {
    toastError(error)
  }
}
