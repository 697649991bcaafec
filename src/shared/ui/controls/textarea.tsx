/*
 * Renders a textarea with the input's look and the analytics exclusion, plus the caller's classes.
 */
import { clsx } from 'clsx'
import type { ComponentProps } from 'react'
import { analyticsKeysExclusion } from '../analytics-exclusion'

export function Textarea({ className, ...props }: ComponentProps<'textarea'>) {
  return <textarea {...props} className={clsx('input', analyticsKeysExclusion, className)} />
}
