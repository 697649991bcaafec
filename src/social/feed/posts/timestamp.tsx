import { LiveTime } from '@/shared/ui/moment'
import { formatSocialDateTime } from '@/shared/ui/social-formats'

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
