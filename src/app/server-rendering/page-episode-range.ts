/*
 * Checks a range in two stages. Shape comes first: day count, timestamp form, order and
 * consecutive dates. Then both ends must be midnight in the time zone, a step skipped when
 * `isViewersRange` already accepts the range.
 */
import type { PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { dateKeyInTimeZone, isViewersRange } from '@/shared/schedule/episode-dates'

const dayMs = 86_400_000

const isIsoTimestamp = (instant: string) =>
  !Number.isNaN(Date.parse(instant)) && new Date(instant).toISOString() === instant

/**
 * Counts in UTC, where days have no daylight saving shifts: 02-28 in a leap year plus 2 gives
 * 03-01.
 */
function addDays(dateKey: string, days: number): string {
  return new Date(Date.parse(`${dateKey}T00:00:00Z`) + days * dayMs).toISOString().slice(0, 10)
}

/** Throws unless the range has the expected number of whole days in its time zone. */
export function checkPageEpisodeRange({ episodeRange, timeZone }: PageEnvironment): void {
  const { startAt, endAt, dateKeys } = episodeRange
  const { episodeDayCount } = catalogPageLimits
  const [first = ''] = dateKeys
  // `startAt >= endAt` compares text, which follows time order because both strings have just
  // passed the ISO check.
  if (
    dateKeys.length !== episodeDayCount ||
    !isIsoTimestamp(startAt) ||
    !isIsoTimestamp(endAt) ||
    startAt >= endAt
  ) {
    throw new TypeError('Invalid page episode range')
  }
  if (dateKeys.some((key, index) => key !== addDays(first, index))) {
    throw new TypeError('Nonconsecutive page episode dates')
  }
  // Most viewers are in the server's time zone, and `Intl.DateTimeFormat` is slow to create for a named zone.
  if (isViewersRange(episodeRange, new Date(startAt))) return
  const dateKeyOf = dateKeyInTimeZone(timeZone)
  const clock = new Intl.DateTimeFormat('en-GB', { timeZone, timeStyle: 'medium' })
  const isMidnight = (instant: string, dateKey: string) => {
    const date = new Date(instant)
    return (
      dateKeyOf(date) === dateKey &&
      clock.format(date) === '00:00:00' &&
      date.getUTCMilliseconds() === 0
    )
  }
  // The end is exclusive: 7 days from the 1st must end at midnight on the 8th.
  if (!isMidnight(startAt, first) || !isMidnight(endAt, addDays(first, episodeDayCount))) {
    throw new TypeError('Page episode range does not match its time zone')
  }
}
