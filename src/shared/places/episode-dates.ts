/*
 * Turns instants into calendar days and days into Russian headings. Days travel as YYYY-MM-DD
 * keys, which sort by date as plain text. The range follows the browser's time zone, while the key
 * and day formatters take a zone from the caller, so both sides must mean the same zone for their
 * keys to match.
 */
import type { EpisodeRange } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'

const { episodeDayCount } = catalogPageLimits
const padded = (value: number, length: number) => String(value).padStart(length, '0')

/** The days of new episodes from today on, as the browser's calendar has them. */
export function browserEpisodeRange(now = new Date()): EpisodeRange {
  // Date carries overflowing days into the next month: January 31 plus 1 is February 1. Counting
  // calendar days rather than 24 hours also keeps to midnight when the clocks change.
  const dayAfter = (days: number) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)
  const dateKeys = Array.from({ length: episodeDayCount }, (_, index) => {
    const day = dayAfter(index)
    return `${padded(day.getFullYear(), 4)}-${padded(day.getMonth() + 1, 2)}-${padded(day.getDate(), 2)}`
  })
  // The end is the midnight after the last key's day.
  return {
    startAt: dayAfter(0).toISOString(),
    endAt: dayAfter(episodeDayCount).toISOString(),
    dateKeys,
  }
}

/** Tells on which day of a time zone an instant falls. */
export function dateKeyInTimeZone(timeZone: string): (instant: Date) => string {
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone,
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
  })
  return (instant) => {
    // Read by type, because en-US puts the month first.
    const parts = format.formatToParts(instant)
    const part = (type: string) => parts.find((one) => one.type === type)?.value
    return `${part('year')}-${part('month')}-${part('day')}`
  }
}

/**
 * Keys are read as midnight UTC; in a zone behind it, January 1 would be headed December.
 */
const monthFormat = new Intl.DateTimeFormat('ru-RU', { month: 'long', timeZone: 'UTC' })

/** The heading of a release day: "Январь 5, 2025". */
export function formatEpisodeDateKey(key: string): string {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(key)) throw new TypeError('Invalid episode release date key')
  const date = new Date(`${key}T00:00:00Z`)
  // Some engines roll 2025-02-30 over to March 2 and others call it invalid; both are refused. The
  // NaN test goes first because toISOString throws on an invalid date.
  if (Number.isNaN(date.getTime()) || date.toISOString().slice(0, 10) !== key) {
    throw new TypeError('Invalid episode release calendar date')
  }
  const month = monthFormat.format(date)
  return `${month.charAt(0).toUpperCase()}${month.slice(1)} ${date.getUTCDate()}, ${key.slice(0, 4)}`
}

/** "5 января" */
export function formatDayMonth(instant: Date, timeZone: string): string {
  return new Intl.DateTimeFormat('ru-RU', { day: 'numeric', month: 'long', timeZone }).format(
    instant,
  )
}
