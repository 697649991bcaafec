import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/** Joins class names; of two that set the same property the later one stays. */
export function mergeClassNames(...names: ClassValue[]): string {
  return twMerge(clsx(names))
}
