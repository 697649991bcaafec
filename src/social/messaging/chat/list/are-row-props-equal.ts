import { replaceEqualDeep } from '@tanstack/react-query'

/**
 * For `memo`: compares rows by value. The cache replaces unchanged messages by copies, since each new message shifts
 * their index in the page.
 */
export function areRowPropsEqual<Row extends { message: object }>(before: Row, next: Row): boolean {
  return replaceEqualDeep(before, next) === before
}
