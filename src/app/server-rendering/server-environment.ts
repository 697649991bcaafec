import type { PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { dateKeyInTimeZone } from '@/shared/schedule/episode-dates'

const dayMs = 86_400_000

/** The days of new episodes from today on, as the site's home time zone has them. */
export function serverEnvironment(now: Date, timeZone: string): PageEnvironment {
  const today = Date.parse(`${dateKeyInTimeZone(timeZone)(now)}T00:00:00Z`)
  const days = Array.from(
    { length: catalogPageLimits.episodeDayCount + 1 },
    (_, index) => new Date(today + index * dayMs),
  )
  const startAt = startOfDay(new Date(today), timeZone)
  const endAt = startOfDay(days.pop() as Date, timeZone)
  const dateKeys = days.map((day) => day.toISOString().slice(0, 10))
  return {
    episodeRange: { startAt: startAt.toISOString(), endAt: endAt.toISOString(), dateKeys },
    timeZone,
  }
}

/** `midnight` is the day's begin by the clock of UTC; the zone's own clock shows it earlier or later. */
function startOfDay(midnight: Date, timeZone: string): Date {
  const clock = new Intl.DateTimeFormat('sv-SE', {
    timeZone,
    dateStyle: 'short',
    timeStyle: 'medium',
  })
  const aheadOfUtc = (instant: Date) =>
    Date.parse(`${clock.format(instant).replace(' ', 'T')}Z`) - instant.getTime()
  const near = new Date(midnight.getTime() - aheadOfUtc(midnight))
  return new Date(midnight.getTime() - aheadOfUtc(near))
}
