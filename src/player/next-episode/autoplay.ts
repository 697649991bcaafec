/*
 * Starts a video by itself and shows failures to the viewer; a refusal by the browser uses a fixed
 * toast id, so a later successful start can take it back.
 */
import { isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { toast } from '@/shared/ui/toasts/toast'
import { getMediaBinding } from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'

const toastId = 'watch-autoplay'

const isAutoplayRefusal = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'NotAllowedError'

/** Starts playback without user activation. Returns false when the browser's autoplay policy blocks it. */
export async function autoplay(video: HTMLVideoElement): Promise<boolean> {
  const binding = getMediaBinding(video)
  try {
    await applyMediaCommand(video, { playing: true })
    toast.dismiss(toastId)
    return true
  } catch (error) {
    // If the binding changed while the command ran, the error concerns a replaced source and isn't
    // shown.
    if (getMediaBinding(video) === binding) reportAutoplayRefusal(error)
    // Other errors, aborts included, still return true.
    return !isAutoplayRefusal(error)
  }
}

function reportAutoplayRefusal(error: unknown): void {
  if (isAbortError(error)) return
  if (isAutoplayRefusal(error)) {
    const text = 'Браузер не разрешил автозапуск. Нажмите «Воспроизвести» в плеере.'
    toast.error(text, { id: toastId })
  } else {
    toastError(error)
  }
}
