/*
 * Tests texts against the formats that schemas name, combining patterns for the shape with checks
 * that a pattern can't express.
 */
import { parseUrl } from '../urls/parse-url'

const datePattern = /^(\d{4})-(\d{2})-(\d{2})$/
const dateTimePattern =
  /^(\d{4}-\d{2}-\d{2})[Tt](?:[01]\d|2[0-3]):[0-5]\d:[0-5]\d(?:\.\d+)?(?:[Zz]|[+-](?:[01]\d|2[0-3]):[0-5]\d)$/
const uuidPattern = /^(?:urn:uuid:)?[0-9a-f]{8}-(?:[0-9a-f]{4}-){3}[0-9a-f]{12}$/i

function isDate(text: string): boolean {
  const match = datePattern.exec(text)
  if (!match) return false
  const [year, month, day] = match.slice(1).map(Number) as [number, number, number]
  const date = new Date(0)
  // Impossible dates roll over and are caught by the comparison: 2023-02-30 becomes 2 March, so
  // month 2 isn't 1. Unlike `Date.UTC`, this setter doesn't move the years 0 to 99 to 1900.
  date.setUTCFullYear(year, month - 1, day)
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day
}

function isDateTime(text: string): boolean {
  const match = dateTimePattern.exec(text)
  return match?.[1] !== undefined && isDate(match[1])
}

/** The `format` values that schemas can use. */
export const formats = {
  date: isDate,
  'date-time': isDateTime,
  uri: (text: string) =>
    /^[a-z][a-z0-9+.-]*:[^\s<>"{}|\\^`]+$/i.test(text) && parseUrl(text) !== undefined,
  uuid: (text: string) => uuidPattern.test(text),
}
