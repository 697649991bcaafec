import type { ComponentProps } from 'react'
import { useLiveText } from './use-live-text'

interface LiveTimeProps extends ComponentProps<'time'> {
  /** An ISO timestamp. */
  at: string
  format: (timestamp: string) => string
}

/** A `<time>` whose text stays up to date while the page is open. */
export function LiveTime({ at, format, ...time }: LiveTimeProps) {
  return (
    <time {...time} dateTime={at}>
      {useLiveText(() => format(at))}
    </time>
  )
}
