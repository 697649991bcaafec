import { LoaderCircle } from 'lucide-react'
import './room-buffering-notice.css'

/** Explains why the video has stopped although nobody paused it. */
export function RoomBufferingNotice() {
  return (
    <p className="room-wait" role="status">
      <LoaderCircle className="icon spin" />
      Ждём остальных…
    </p>
  )
}
