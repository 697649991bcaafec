import { formatSocialDateTime } from '@/shared/ui/text/format-date-time'
import { LiveTime } from '@/shared/ui/text/live-time'

interface TimestampProps {
  /** An ISO date and time. */
  at: string
  format?: (timestamp: string) => string
}

/** When something was written or done; resting on it tells the moment in full. */
export function Timestamp({ at, format = formatSocialDateTime }: TimestampProps) {
  const inFull = new Date(at).toLocaleString()
  return <LiveTime at={at} format={format} className="type-meta" title={inFull} />
}
