import type { EpisodeRange } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'

const { episodeDayCount } = catalogPageLimits
const padded = (value: number, length: number) => String(value).padStart(length, '0')

/** The schedule's days from today on, in the browser's time zone. */
export function browserEpisodeRange(now = new Date()): EpisodeRange {
  const dayAfter = (days: number) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() + days)
  const dateKeyOf = dateKeyInTimeZone(undefined)
  const dateKeys = Array.from({ length: episodeDayCount }, (_, index) => dateKeyOf(dayAfter(index)))
  return {
    startAt: dayAfter(0).toISOString(),
    endAt: dayAfter(episodeDayCount).toISOString(),
    dateKeys,
  }
}

/** Whether the range starts today in the browser's time zone. */
export function isViewersRange(range: EpisodeRange, now = new Date()): boolean {
  const local = browserEpisodeRange(now)
  return (
    local.startAt === range.startAt &&
    local.endAt === range.endAt &&
    local.dateKeys[0] === range.dateKeys[0]
  )
}

/** `month` starts at 0, as in `Date`. */
interface Day {
  year: number
  month: number
  date: number
}

/** `Intl` is slow to load, so the device's own time zone does without it. */
function dayReader(timeZone: string | undefined): (instant: Date) => Day {
  if (timeZone === undefined) {
    return (instant) => ({
      year: instant.getFullYear(),
      month: instant.getMonth(),
      date: instant.getDate(),
    })
  }
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone,
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
  })
  return (instant) => {
    const parts = format.formatToParts(instant)
    const part = (type: string) => Number(parts.find((one) => one.type === type)?.value)
    return { year: part('year'), month: part('month') - 1, date: part('day') }
  }
}

const dateKey = ({ year, month, date }: Day) =>
  `${padded(year, 4)}-${padded(month + 1, 2)}-${padded(date, 2)}`

/** Formats dates as `2026-01-05`. Without a time zone, in the device's own. */
export function dateKeyInTimeZone(timeZone: string | undefined): (instant: Date) => string {
  const readDay = dayReader(timeZone)
  return (instant) => dateKey(readDay(instant))
}

/** Nominative, and genitive for use after a day. */
const monthNames = [
  ['Январь', 'января'],
  ['Февраль', 'февраля'],
  ['Март', 'марта'],
  ['Апрель', 'апреля'],
  ['Май', 'мая'],
  ['Июнь', 'июня'],
  ['Июль', 'июля'],
  ['Август', 'августа'],
  ['Сентябрь', 'сентября'],
  ['Октябрь', 'октября'],
  ['Ноябрь', 'ноября'],
  ['Декабрь', 'декабря'],
] as const

/** "Январь 5, 2025" */
export function formatEpisodeDateKey(key: string): string {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(key)) throw new TypeError('Invalid episode release date key')
  const date = new Date(`${key}T00:00:00Z`)
  if (Number.isNaN(date.getTime()) || date.toISOString().slice(0, 10) !== key) {
    throw new TypeError('Invalid episode release calendar date')
  }
  return `${monthNames[date.getUTCMonth()]?.[0]} ${date.getUTCDate()}, ${key.slice(0, 4)}`
}

/** "5 января" */
export function formatDayMonth(instant: Date, timeZone: string | undefined): string {
  const { date, month } = dayReader(timeZone)(instant)
  return `${date} ${monthNames[month]?.[1]}`
}
