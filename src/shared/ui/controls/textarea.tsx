import { clsx } from 'clsx'
import type { ComponentProps } from 'react'
import { analyticsKeysExclusion } from '../analytics-exclusion'

/** Its looks are the kit's, over which a caller's utilities win. */
export function Textarea({ className, ...props }: ComponentProps<'textarea'>) {
  return <textarea {...props} className={clsx('input', analyticsKeysExclusion, className)} />
}
