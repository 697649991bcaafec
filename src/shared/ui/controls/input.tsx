/*
 * Renders an input with the kit's look, a styled file button and the analytics exclusion. The
 * caller's classes come last, so their utilities win.
 */
import type { ComponentProps } from 'react'
import { analyticsKeysExclusion } from '../analytics-exclusion'
import { mergeClassNames } from '../class-names'

const fileButton =
  'file:mr-3 file:rounded-sm file:border-0 file:bg-secondary-hover file:px-2.5 file:text-sm file:font-medium'

export function Input({ className, ...props }: ComponentProps<'input'>) {
  return (
    <input
      {...props}
      className={mergeClassNames('input', fileButton, analyticsKeysExclusion, className)}
    />
  )
}
