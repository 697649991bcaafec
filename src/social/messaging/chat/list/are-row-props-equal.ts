import { replaceEqualDeep } from '@tanstack/react-query'

/**
 * Spares a message's row when nothing in it has changed. The messages themselves don't tell: each new one moves
 * the others to another place of their page, where the cache takes them for new.
 */
export function areRowPropsEqual<Row extends { message: object }>(before: Row, next: Row): boolean {
  return replaceEqualDeep(before, next) === before
}
