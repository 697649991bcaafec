/*
 * Copies the stored sound settings to a video element, then listens for its volume changes and
 * writes them back. Storage failures are logged and shown as toasts, and never stop the video.
 */
import { useLayoutEffect } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'
import { readAudioSettings, writeAudioSettings } from './audio-settings'

/** Restores volume and mute for each new video element, and stores every change. */
export function usePersistedVolume(video: HTMLVideoElement | null): void {
  useLayoutEffect(() => {
    if (!video) return
    // Restoring comes first, so that the restored values become the baseline and their own
    // "volumechange" isn't stored again.
    restoreSound(video)
    return rememberSound(video)
  }, [video])
}

function restoreSound(video: HTMLVideoElement): void {
  try {
    // With nothing stored this assigns null, which copies no properties and leaves the element as
    // it is.
    Object.assign(video, readAudioSettings())
  } catch (error) {
    console.error('Failed to restore player audio settings', errorName(error))
    toast.error('Не удалось восстановить громкость. Проверьте настройки звука плеера.', {
      id: 'sound-not-restored',
    })
  }
}

function rememberSound(video: HTMLVideoElement): () => void {
  let { volume, muted } = video
  let hasFailed = false
  const remember = () => {
    if (video.volume === volume && video.muted === muted) return
    ;({ volume, muted } = video)
    try {
      writeAudioSettings({ volume, muted })
      hasFailed = false
    } catch (error) {
      console.error('Failed to save player audio settings', errorName(error))
      // Dragging the slider fires many events, so a run of failures shows one toast; a successful
      // write allows the next.
      if (!hasFailed) toast.error('Не удалось сохранить громкость для следующего просмотра.')
      hasFailed = true
    }
  }
  video.addEventListener('volumechange', remember)
  return () => video.removeEventListener('volumechange', remember)
}
