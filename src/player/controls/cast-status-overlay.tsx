/*
 * Shows whether a cast device is ready or still connecting. The note lets presses through to what
 * lies below it, and its `data-television` mark keeps the controls from being hidden.
 */
import { Cast } from 'lucide-react'
import type { PlayerMedia } from '../media/use-player-media'

/** Covers the video while a cast device plays it. */
export function CastStatusOverlay({ remoteStatus }: Pick<PlayerMedia, 'remoteStatus'>) {
  if (!remoteStatus) return null
  return (
    <div className="player-note pointer-events-none" data-television="">
      <Cast className="icon" />
      <p role="status">
        {remoteStatus === 'ready' ? 'Просмотр на телевизоре' : 'Подключение видео к телевизору…'}
      </p>
      <p className="type-meta text-balance max-sm:max-w-48">Управляйте просмотром в этом плеере</p>
    </div>
  )
}
