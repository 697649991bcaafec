import { formatSocialDateTime } from '@/shared/ui/social-formats'

interface TimestampProps {
  /** An ISO date and time. */
  at: string
  format?: (timestamp: string) => string
}

/** When something was written or done; resting on it tells the moment in full. */
export function Timestamp({ at, format = formatSocialDateTime }: TimestampProps) {
  return (
    <time className="type-meta" dateTime={at} title={new Date(at).toLocaleString('ru')}>
      {format(at)}
    </time>
  )
}
