/*
 * Shows a notice while the room means to play but waits for viewers who are buffering.
 */
import { LoaderCircle } from 'lucide-react'
import type { WatchPartyConfig } from './watch-party-config'
import './room-wait.css'

/** Says why the film stands although nobody has stopped it. */
export function RoomWait({ party }: { party: WatchPartyConfig | undefined }) {
  const room = party?.pendingRemoteState
  if (!room?.playback_intent_playing) return null
  const { buffering_user_ids: waitedFor } = room
  // Viewers who are buffering themselves don't see it, as the room is waiting for them.
  if (waitedFor.length === 0 || waitedFor.includes(party?.currentUserId ?? '')) return null
  return (
    <p className="room-wait" role="status">
      <LoaderCircle className="icon spin" />
      Ждём остальных…
    </p>
  )
}
