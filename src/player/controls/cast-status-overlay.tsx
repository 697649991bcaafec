import { Cast } from 'lucide-react'
import { useRemoteStatus } from '../media/remote-playbacks'

/** Covers the picture while a television shows it. */
export function CastStatusOverlay({ video }: { video: HTMLVideoElement | null }) {
  const status = useRemoteStatus(video)
  if (!status) return null
  return (
    <div className="player-note pointer-events-none">
      <Cast className="icon" />
      <p role="status">
        {status === 'ready' ? 'Просмотр на телевизоре' : 'Подключение видео к телевизору…'}
      </p>
      <p className="type-meta text-balance max-sm:max-w-48">Управляйте просмотром в этом плеере</p>
    </div>
  )
}
