/*
 * Turns the raw numbers of a yearly review into Russian text and chart points. Durations arrive in
 * seconds, and the functions differ in how they round them: whole hours are cut off, while days
 * and daily averages keep one decimal place. All numbers go through one formatter, so they look
 * alike on every slide.
 */
import type {
  YearInReviewAnimeResponse,
  YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { type PluralForms, russianPlural } from '@/shared/ui/text/russian-plural'

/**
 * Starts with January, so month number n is at index n - 1.
 */
export const monthNames = [
  'январь',
  'февраль',
  'март',
  'апрель',
  'май',
  'июнь',
  'июль',
  'август',
  'сентябрь',
  'октябрь',
  'ноябрь',
  'декабрь',
] as const

/** In the order of the review's weekday numbers. */
export const weekdayNames = [
  'понедельник',
  'вторник',
  'среда',
  'четверг',
  'пятница',
  'суббота',
  'воскресенье',
] as const

const monthShortNames = 'Янв Фев Мар Апр Май Июн Июл Авг Сен Окт Ноя Дек'.split(' ')
const weekdayShortNames = 'Пн Вт Ср Чт Пт Сб Вс'.split(' ')

/**
 * Binds the three forms of a word, leaving a function that picks one by count.
 */
const pluralWord = (forms: PluralForms) => (count: number) => russianPlural(count, forms)
export const hoursWord = pluralWord({ one: 'час', few: 'часа', many: 'часов' })
export const episodesWord = pluralWord({ one: 'серия', few: 'серии', many: 'серий' })
export const daysWord = pluralWord({ one: 'день', few: 'дня', many: 'дней' })

const secondsPerMinute = 60
const secondsPerHour = 3600
const secondsPerDay = 86_400

/**
 * Russian style: a decimal comma, and a non-breaking space between thousands, as in "1 022".
 */
const numbers = new Intl.NumberFormat('ru-RU', { maximumFractionDigits: 1 })

/** Whole numbers, or one decimal place. */
export function formatCount(count: number): string {
  return numbers.format(count)
}

/**
 * Rounds down, so that an unfinished hour doesn't count: 3599 s is 0 hours. The number and its
 * plural form must both come from this value, or they could disagree.
 */
export function wholeHours(seconds: number): number {
  return Math.floor(seconds / secondsPerHour)
}

export function formatHours(seconds: number): string {
  return formatCount(wholeHours(seconds))
}

/** "31 час" */
export function formatHoursInWords(seconds: number): string {
  return `${formatHours(seconds)} ${hoursWord(wholeHours(seconds))}`
}

/**
 * Rounded to a tenth: 412 hours are 17.17 days, shown as "17,2", while half an hour becomes "0".
 */
export function formatDays(seconds: number): string {
  return formatCount(seconds / secondsPerDay)
}

/** "45 с", "59,5 мин", "1,5 ч" */
export function formatDailyDuration(seconds: number): string {
  // The unit is chosen before rounding. So 3599 s still counts as minutes and is shown as "60
  // мин", and only 3600 s becomes "1 ч".
  if (seconds < secondsPerMinute) return `${formatCount(seconds)} с`
  if (seconds < secondsPerHour) return `${formatCount(seconds / secondsPerMinute)} мин`
  return `${formatCount(seconds / secondsPerHour)} ч`
}

const dayAndMonth = new Intl.DateTimeFormat('ru-RU', {
  day: 'numeric',
  month: 'long',
  // A date without a time is in UTC.
  timeZone: 'UTC',
})

/** "5 марта" */
export function formatReviewDay(day: string): string {
  return dayAndMonth.format(new Date(day))
}

/** The viewer is among the top n percent. */
export function topPercent(percentile: number): number {
  // Rounding up keeps a percentile just below 100 from becoming "top 0": 99.9 gives 1, and 87.3
  // gives 13.
  return Math.ceil(100 - percentile)
}

export function yearAnimeTitle({ anime_id: id, title }: YearInReviewAnimeResponse): string {
  return animeDisplayTitle({ id, title })
}

/** One bar of a chart. */
export interface WatchTimePoint {
  label: string
  seconds: number
  highlighted: boolean
}

/**
 * Keeps the order of the review. Months count from 1, hence the shift by one; if no busiest month
 * is set, no bar is highlighted.
 */
export function monthlyPoints(review: YearInReviewResponse): WatchTimePoint[] {
  return review.monthly.map(({ month, watched_seconds: seconds }) => ({
    label: monthShortNames[month - 1] ?? '',
    seconds,
    highlighted: month === review.busiest_month,
  }))
}

/**
 * Here the position in the array is itself the weekday number, with Monday as 0, so the labels
 * need no shift.
 */
export function weekdayPoints(review: YearInReviewResponse): WatchTimePoint[] {
  return review.weekday_distribution.map((seconds, day) => ({
    label: weekdayShortNames[day] ?? '',
    seconds,
    highlighted: day === review.favorite_weekday,
  }))
}
