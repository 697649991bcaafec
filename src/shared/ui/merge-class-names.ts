import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/** Joins class names. Of two utilities that set the same property the later one holds, so a caller's go last. */
export function mergeClassNames(...names: ClassValue[]): string {
  return twMerge(clsx(names))
}
