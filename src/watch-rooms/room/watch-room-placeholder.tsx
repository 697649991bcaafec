import { EpisodePlayerPlaceholder } from '@/player/episode-player/player-placeholder'
import { Spinner } from '@/shared/ui/feedback/spinner'
import './watch-room.css'

/** As large as a room with its chat, so that nothing moves when the room takes this place. */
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
