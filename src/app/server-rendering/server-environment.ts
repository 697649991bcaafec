import type { PageEnvironment } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { dateKeyInTimeZone } from '@/shared/schedule/episode-dates'

const dayMs = 86_400_000

/** The days of the new-episode schedule, starting today, in the given time zone. */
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

/** Converts midnight in UTC to midnight of the same date in the time zone. */
function startOfDay(midnight: Date, timeZone: string): Date {
  const clock = new Intl.DateTimeFormat('sv-SE', {
    timeZone,
    dateStyle: 'short',
    timeStyle: 'medium',
  })
  const utcOffset = (instant: Date) =>
    Date.parse(`${clock.format(instant).replace(' ', 'T')}Z`) - instant.getTime()
  const estimate = new Date(midnight.getTime() - utcOffset(midnight))
  // The offset may have changed between the two, with daylight saving time.
  return new Date(midnight.getTime() - utcOffset(estimate))
}
