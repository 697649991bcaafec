import { formatSocialDateTime } from '@/shared/ui/text/format-date-time'
import { LiveTime } from '@/shared/ui/text/live-time'

interface TimestampProps {
  /** An ISO timestamp. */
  at: string
  format?: (timestamp: string) => string
}

/** A relative or short time, with the full one as its tooltip. */
export function Timestamp({ at, format = formatSocialDateTime }: TimestampProps) {
  const fullTime = new Date(at).toLocaleString()
  return <LiveTime at={at} format={format} className="type-meta" title={fullTime} />
}
