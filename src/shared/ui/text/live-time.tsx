import type { ComponentProps } from 'react'
import { useLiveText } from './use-live-text'

interface MomentProps extends ComponentProps<'time'> {
  /** An ISO date and time. */
  at: string
  format: (timestamp: string) => string
}

/** When something happened, in words that stay true for as long as the page is open. */
export function LiveTime({ at, format, ...time }: MomentProps) {
  return (
    <time {...time} dateTime={at}>
      {useLiveText(() => format(at))}
    </time>
  )
}
