/*
 * Offers playback on a television through a single button, by AirPlay or Google Cast. Cast
 * availability is requested only if there is a video and AirPlay isn't supported. The state of
 * both is reduced to a label, an icon and one click action, and nothing is rendered unless one of
 * them is supported, loading or has failed to load.
 */
import { clsx } from 'clsx'
import { Airplay, Cast, LoaderCircle } from 'lucide-react'
import { useMediaBinding } from '../media/media-bindings'
import { CastPickerDialog } from './cast-picker-dialog'
import { useAirPlay } from './use-air-play'
import { useCastAvailability } from './use-cast-availability'
import { useCastSession } from './use-cast-session'

interface CastButtonProps {
  video: HTMLVideoElement | null
  /** There is nothing to play. Disconnecting stays possible. */
  disabled: boolean
  watchParty: boolean
}

/** Starts and ends casting. */
export function CastButton({ video, disabled, watchParty }: CastButtonProps) {
  const binding = useMediaBinding(video)
  const airPlay = useAirPlay(video, binding)
  const { adapter, loading, error, retry, native } = useCastAvailability(
    video !== null && !airPlay.supported,
  )
  const cast = useCastSession(adapter, video, binding, watchParty)
  if (!cast.supported && !airPlay.supported && !loading && !error) return null

  const busy = cast.pending || loading
  const connected = cast.connected || airPlay.connected
  // Starting needs a bound source and an enabled button. An existing connection skips that
  // condition, so it can be ended when nothing is playable.
  const blocked = busy || cast.disconnecting || (!connected && (disabled || !binding))

  function getLabel(): string {
    // The order matters: an error comes first because the click then retries, and loading comes
    // before busy, which includes it.
    if (error) return 'Не удалось загрузить Google Cast. Нажмите, чтобы повторить'
    if (loading) return 'Загрузка Google Cast'
    if (cast.disconnecting) return 'Отключение от телевизора'
    if (busy) return 'Подключение к телевизору'
    return connected ? 'Вернуть просмотр на это устройство' : 'Смотреть на телевизоре'
  }

  function handleClick(): void {
    // aria-disabled doesn't keep the browser from sending clicks, so they have to be ignored here.
    if (blocked) return
    if (error) retry()
    else if (cast.connected) cast.disconnect()
    else if (cast.supported) cast.start()
    else airPlay.prompt()
  }

  const label = getLabel()
  const TargetIcon = airPlay.supported && !cast.supported ? Airplay : Cast
  return (
    <>
      <button
        type="button"
        className={clsx('btn btn-icon on-media', connected && 'text-primary-text')}
        aria-label={label}
        title={label}
        aria-pressed={connected}
        // Stays focusable while it is blocked.
        aria-disabled={blocked}
        onClick={handleClick}
      >
        {busy ? <LoaderCircle className="icon spin" /> : <TargetIcon className="icon" />}
      </button>
      <CastPickerDialog open={native && cast.pending} onCancel={cast.disconnect} />
    </>
  )
}
