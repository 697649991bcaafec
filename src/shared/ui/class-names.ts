import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/**
 * Joins class names; of two that set the same property the later one stays. Only parts with utilities of their own
 * need it: over the kit's classes a caller's utility wins anyway, and `clsx` weighs next to nothing.
 */
export function mergeClassNames(...names: ClassValue[]): string {
  return twMerge(clsx(names))
}
