import { EpisodePlayerPlaceholder } from '@/player/screens/player-stand-in'
import { Spinner } from '@/shared/ui/page-spinner'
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
