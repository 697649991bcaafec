import { LoaderCircle } from 'lucide-react'
import { roomWaitsFor } from '../room/room-player'
import type { WatchPartyConfig } from '../room/watch-party-config'
import './room-wait.css'

/** Says why the film stands although nobody has stopped it. */
export function RoomWait({ party }: { party: WatchPartyConfig | undefined }) {
  if (!party || roomWaitsFor(party) !== 'others') return null
  return (
    <p className="room-wait" role="status">
      <LoaderCircle className="icon spin" />
      Ждём остальных…
    </p>
  )
}
