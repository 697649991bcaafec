import { EpisodePlayerPlaceholder } from '@/player/episode-player/player-placeholder'
import { Spinner } from '@/shared/ui/feedback/spinner'
import './watch-room.css'

/** Has the size of a room with its chat, to avoid a layout shift. */
export function WatchRoomPlaceholder({ label }: { label: string }) {
  return (
    <div className="watch-room">
      <EpisodePlayerPlaceholder>
        <div className="player-note">
          <Spinner label={label} />
        </div>
      </EpisodePlayerPlaceholder>
      <div className="room-chat" />
    </div>
  )
}
