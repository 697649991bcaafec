import type { PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { dateKeyInTimeZone, isViewersRange } from '@/shared/schedule/episode-dates'

const dayMs = 86_400_000

const isCanonical = (instant: string) =>
  !Number.isNaN(Date.parse(instant)) && new Date(instant).toISOString() === instant

function dayAfter(dateKey: string, days: number): string {
  return new Date(Date.parse(`${dateKey}T00:00:00Z`) + days * dayMs).toISOString().slice(0, 10)
}

/** Whether the window is made of whole days of its time zone, as long as pages expect it. */
export function checkPageEpisodeRange({ episodeRange, timeZone }: PageEnvironment): void {
  const { startAt, endAt, dateKeys } = episodeRange
  const { episodeDayCount } = catalogPageLimits
  const [first = ''] = dateKeys
  if (
    dateKeys.length !== episodeDayCount ||
    !isCanonical(startAt) ||
    !isCanonical(endAt) ||
    startAt >= endAt
  ) {
    throw new TypeError('Invalid page episode range')
  }
  if (dateKeys.some((key, index) => key !== dayAfter(first, index))) {
    throw new TypeError('Nonconsecutive page episode dates')
  }
  // Most viewers live by the server's clock. Browsers take long to open the calendar of a zone that is named.
  if (isViewersRange(episodeRange, new Date(startAt))) return
  const dateKeyOf = dateKeyInTimeZone(timeZone)
  const clock = new Intl.DateTimeFormat('en-GB', { timeZone, timeStyle: 'medium' })
  const startsDay = (instant: string, dateKey: string) => {
    const date = new Date(instant)
    return (
      dateKeyOf(date) === dateKey &&
      clock.format(date) === '00:00:00' &&
      date.getUTCMilliseconds() === 0
    )
  }
  if (!startsDay(startAt, first) || !startsDay(endAt, dayAfter(first, episodeDayCount))) {
    throw new TypeError('Page episode range does not match its time zone')
  }
}
