import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/**
 * Joins class names; of two Tailwind utilities for the same property, the last one wins. Only components with
 * utilities of their own need it. For others use `clsx`, which is much smaller: utilities override the kit's classes
 * anyway.
 */
export function mergeClassNames(...names: ClassValue[]): string {
  return twMerge(clsx(names))
}
