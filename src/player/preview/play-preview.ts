/*
 * Starts playback and reports a failure only if it still concerns the same source.
 */
import { errorName, isAbortError } from '@/shared/api/errors/api-errors'
import { toastError } from '@/shared/api/errors/toast-error'
import { applyMediaCommand } from '../media/media-command'

/** Starts the episode from its preview. */
export function playPreview(video: HTMLVideoElement): void {
  const { src } = video
  applyMediaCommand(video, { playing: true }).catch((error: unknown) => {
    // An interrupted start, or one whose source has since been replaced, is no error for the
    // viewer.
    if (isAbortError(error) || video.src !== src) return
    console.error('Player preview playback failed', errorName(error))
    toastError(error)
  })
}
