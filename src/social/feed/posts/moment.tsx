import { formatSocialDateTime } from '@/shared/ui/social-formats'

interface MomentProps {
  /** An ISO date and time. */
  at: string
  format?: (timestamp: string) => string
}

/** When something was written or done; resting on it tells the moment in full. */
export function Moment({ at, format = formatSocialDateTime }: MomentProps) {
  return (
    <time className="type-meta" dateTime={at} title={new Date(at).toLocaleString()}>
      {format(at)}
    </time>
  )
}
