/*
 * Shows when the viewer watched: by month, by weekday, and as an average pace. Each slide takes
 * the whole review, picks its fields and lets the formatters turn them into chart points and
 * words. `buildWrappedSlides` leaves out the weekday slide when no weekday has any time, and the
 * pace slide when there are no active days. The monthly slide has no such condition, so it has to
 * cope with an empty year.
 */
import type { YearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { WatchTimeBarChart } from '../../components/watch-time-bar-chart'
import {
  daysWord,
  formatCount,
  formatDailyDuration,
  monthlyPoints,
  monthNames,
  weekdayNames,
  weekdayPoints,
} from '../../review-formats'
import { StoryLandscape, StorySlide } from '../story-slide'

interface ReviewSlideProps {
  review: YearInReviewResponse
}

export function MonthlySlide({ review }: ReviewSlideProps) {
  // Months count from 1 but `monthNames` from 0, hence the subtraction below: month 3 reads
  // `monthNames[2]`. Null drops the sentence and keeps the chart.
  const { busiest_month: busiest } = review
  return (
    <StorySlide tone="monthly" picture={<StoryLandscape name="monthly" />}>
      <h1 className="type-hero">Твой ритм по месяцам</h1>
      {busiest !== null && <p>Самый активный месяц — {monthNames[busiest - 1]}</p>}
      <WatchTimeBarChart points={monthlyPoints(review)} height="11rem" abbreviatedLabels />
    </StorySlide>
  )
}

export function WeekdaySlide({ review }: ReviewSlideProps) {
  // Used as an index into `weekdayNames` as it is, without the shift that months need. 0 is a
  // valid day, so the check below is against null and not for truth.
  const { favorite_weekday: favourite } = review
  return (
    <StorySlide tone="weekday" picture={<StoryLandscape name="weekday" />}>
      <p className="type-title">Твой любимый день</p>
      {favourite !== null && (
        <h1 className="type-hero first-letter:uppercase">{weekdayNames[favourite]}</h1>
      )}
      <p>В этот день недели ты смотришь аниме чаще всего.</p>
      <WatchTimeBarChart points={weekdayPoints(review)} height="10rem" />
    </StorySlide>
  )
}

export function PaceSlide({ review }: ReviewSlideProps) {
  // Both counts also choose the form of the word beside them through `daysWord`, so label and
  // number have to use the same count.
  const { active_days_count: active, longest_streak_days: streak } = review
  return (
    <StorySlide tone="pace" picture={<StoryLandscape name="pace" />}>
      <h1 className="type-hero">Твой темп</h1>
      <p>
        Каждый активный день — это в среднем{' '}
        {formatDailyDuration(review.avg_seconds_per_active_day)}
      </p>
      <dl className="story-tiles">
        <div>
          <dt>{daysWord(active)} с аниме</dt>
          <dd className="num">{formatCount(active)}</dd>
        </div>
        <div>
          <dt>{daysWord(streak)} подряд</dt>
          <dd className="num">{formatCount(streak)}</dd>
        </div>
      </dl>
    </StorySlide>
  )
}
