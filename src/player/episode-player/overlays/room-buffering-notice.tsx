import { LoaderCircle } from 'lucide-react'
import './room-buffering-notice.css'

/** Says why the film stands although it wasn't paused. */
export function RoomBufferingNotice() {
  return (
    <p className="room-wait" role="status">
      <LoaderCircle className="icon spin" />
      Ждём остальных…
    </p>
  )
}
