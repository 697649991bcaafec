import { Cast } from 'lucide-react'
import { useRemotePlayback } from '../media/remote-playbacks'

/** Covers the picture while a television shows it. */
export function CastStatusOverlay({ video }: { video: HTMLVideoElement | null }) {
  const remote = useRemotePlayback(video)
  if (!remote) return null
  return (
    <div className="player-note pointer-events-none">
      <Cast className="icon" />
      <p role="status">
        {remote.snapshot?.ready ? 'Просмотр на телевизоре' : 'Подключение видео к телевизору…'}
      </p>
      <p className="type-meta text-balance max-sm:max-w-48">Управляйте просмотром в этом плеере</p>
    </div>
  )
}
