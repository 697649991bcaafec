/*
 * A status line with a dot and a text, both derived from the connection and the viewer count.
 */
import { clsx } from 'clsx'
import { russianPlural } from '@/shared/ui/text/russian-plural'

const viewerForms = { one: 'зритель', few: 'зрителя', many: 'зрителей' }

interface WatchRoomPresenceProps {
  /** Null until the server has sent it. */
  connectedCount: number | null
  isConnected: boolean
}

export function WatchRoomPresence({ connectedCount, isConnected }: WatchRoomPresenceProps) {
  return (
    <p className="status-line" role="status">
      <i className={clsx('dot', isConnected && 'bg-success')} />
      {presenceText(connectedCount, isConnected)}
    </p>
  )
}

function presenceText(count: number | null, isConnected: boolean): string {
  // Comes before the count, which may still be the one from before the connection was lost.
  if (!isConnected) return 'Подключаемся…'
  // Compares with null, so a count of 0 is shown as a number.
  if (count === null) return 'Загружаем участников…'
  return `${count} ${russianPlural(count, viewerForms)}`
}
