/*
 * Exposes a video element's AirPlay state to React. The element itself holds the connection state:
 * the hook subscribes to its change event and rereads the flag, so no copy can go stale. An
 * element without AirPlay support is treated like a missing one, which turns the listener calls
 * into no-ops.
 */
import { useCallback, useSyncExternalStore } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { toast } from '@/shared/ui/toasts/toast'
import type { MediaBinding } from '../common/player-media'
import { supportsAirPlay } from '../media/binding/airplay-source'
import { getMediaBinding } from '../media/media-bindings'

/** Safari brings its own AirPlay device picker. */
export function useAirPlay(video: HTMLVideoElement | null, binding: MediaBinding | null) {
  const wireless = video && supportsAirPlay(video) ? video : null
  const subscribe = useCallback(
    (listener: () => void) => {
      const event = 'webkitcurrentplaybacktargetiswirelesschanged'
      wireless?.addEventListener(event, listener)
      return () => wireless?.removeEventListener(event, listener)
    },
    [wireless],
  )
  const connected = useSyncExternalStore(
    subscribe,
    () => wireless?.webkitCurrentPlaybackTargetIsWireless === true,
    () => false,
  )

  function prompt(): void {
    // Refuses if the element has since been bound to another source than this render's. Without a
    // binding, the picker opens only while connected.
    if (!wireless || getMediaBinding(wireless) !== binding || !(binding || connected)) return
    try {
      wireless.webkitShowPlaybackTargetPicker()
    } catch (error) {
      console.error('AirPlay picker failed', errorName(error))
      toast.error('Не удалось открыть AirPlay. Попробуйте подключиться снова.')
    }
  }

  return { supported: wireless !== null, connected, prompt }
}
