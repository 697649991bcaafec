import type { EpisodeRange } from '@/shared/contracts/page-bootstrap.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'

const { episodeDayCount } = catalogPageLimits
const padded = (value: number, length: number) => String(value).padStart(length, '0')

/** The days of new episodes from today on, as the browser's calendar has them. */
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

/** Whether a window is the one that begins on the viewer's own day of an instant. */
export function isViewersRange(range: EpisodeRange, now = new Date()): boolean {
  const own = browserEpisodeRange(now)
  return (
    own.startAt === range.startAt &&
    own.endAt === range.endAt &&
    own.dateKeys[0] === range.dateKeys[0]
  )
}

/** A day of a calendar. The month counts from 0. */
interface Day {
  year: number
  month: number
  date: number
}

/** Reads the day of an instant in a time zone, or by the device's own clock, which is there without any loading. */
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

/** Tells on which day of a time zone an instant falls; without a zone, on which of the viewer's own. */
export function dateKeyInTimeZone(timeZone: string | undefined): (instant: Date) => string {
  const readDay = dayReader(timeZone)
  return (instant) => dateKey(readDay(instant))
}

/** Alone, and after a day's number. */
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

/** The heading of a release day: "Январь 5, 2025". */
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
