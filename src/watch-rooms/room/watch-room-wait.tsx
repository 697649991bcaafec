import { EpisodePlayerPlace } from '@/player/screens/player-place'
import { Spinner } from '@/shared/ui/page-spinner'
import './watch-room.css'

/** As large as a room with its chat, so that nothing moves when the room takes this place. */
export function WatchRoomWait({ label }: { label: string }) {
  return (
    <div className="watch-room">
      <EpisodePlayerPlace>
        <div className="player-note">
          <Spinner label={label} />
        </div>
      </EpisodePlayerPlace>
      <div className="room-chat" />
    </div>
  )
}
