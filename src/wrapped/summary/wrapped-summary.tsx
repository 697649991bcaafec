/*
 * Lays out a whole yearly review on one scrolling page, from the headline figure down to a picture
 * to download. The page component takes one response object and hands parts of it to the header,
 * the stats, the charts, the rankings and the anime links, so nothing is fetched here. Sections
 * whose data is empty or missing are left out. The share card near the end is tied to the download
 * button through the useShareImage hook.
 */
import { Download } from 'lucide-react'
import type { YearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { wrappedArchetypes } from '../archetypes'
import { riseInView } from '../components/animate-in-view'
import { AnimatedCounter } from '../components/animated-counter'
import { CloseButton } from '../components/close-button'
import { RankedBuckets } from '../components/genre-and-studio-ranking'
import { SunPicture } from '../components/sun-picture'
import { WatchTimeBarChart } from '../components/watch-time-bar-chart'
import {
  daysWord,
  episodesWord,
  formatCount,
  formatDailyDuration,
  formatHours,
  formatReviewDay,
  hoursWord,
  monthlyPoints,
  topPercent,
  weekdayPoints,
  wholeHours,
} from '../review-formats'
import { ShareImageButton } from '../share/share-image-button'
import { useShareImage } from '../share/use-share-image'
import { WrappedShareCard } from '../share/wrapped-share-card'
import { TopAnimeShowcase, YearAnimeLink } from './summary-anime'
import { SummarySection, SummaryStat } from './summary-panels'
import './summary.css'

/**
 * Handed to both rankings as formatTime, so genres and studios show their time in the same unit.
 */
const shortHours = (seconds: number) => `${formatHours(seconds)} ч`

interface WrappedSummaryProps {
  data: YearInReviewResponse
  /**
   * Goes unchanged to the share card, which therefore has to cope with null.
   */
  username: string | null
  /**
   * Runs when the close button is clicked; where the viewer ends up is left to the caller.
   */
  onClose: () => void
}

/** The year on one page, for wide screens. */
export function WrappedSummary({ data, username, onClose }: WrappedSummaryProps) {
  // The three results belong together: cardRef is attached to the share card below, while share
  // and busy drive the button under it. Removing the card from the page would leave the ref
  // without an element. Native sharing is turned off here, in line with the button's download
  // label and icon.
  const { cardRef, share, busy } = useShareImage(data.year, { allowNativeShare: false })
  // These fields decide which sections exist. An empty list, or a missing anime or day, removes
  // its section along with the heading, while the column containers around them stay. A review
  // without studios, for example, still renders the two-column block with genres alone. The two
  // charts don't depend on these fields and are rendered regardless.
  const { top_anime, top_genres, top_studios, first_anime, last_anime, busiest_day } = data
  return (
    <main className="year">
      <CloseButton variant="secondary" className="year-close" onClick={onClose} />
      <div className="page">
        <SummaryHeader data={data} />
        <SummaryStats data={data} />
        <div className="year-columns" data-columns="two-one">
          <SummarySection title="Активность по месяцам">
            <WatchTimeBarChart points={monthlyPoints(data)} height="12rem" />
          </SummarySection>
          <SummarySection title="Любимый день недели">
            <WatchTimeBarChart points={weekdayPoints(data)} height="12rem" />
          </SummarySection>
        </div>
        {top_anime.length > 0 && (
          <SummarySection title="Топ аниме года">
            <TopAnimeShowcase items={top_anime} />
          </SummarySection>
        )}
        <div className="year-columns" data-columns="two">
          {top_genres.length > 0 && (
            <SummarySection title="Любимые жанры">
              <RankedBuckets items={top_genres} formatTime={shortHours} />
            </SummarySection>
          )}
          {top_studios.length > 0 && (
            <SummarySection title="Любимые студии">
              <RankedBuckets items={top_studios} formatTime={shortHours} />
            </SummarySection>
          )}
        </div>
        <div className="year-columns" data-columns="three">
          {first_anime && (
            <SummarySection title="Первое аниме года">
              <YearAnimeLink anime={first_anime} />
            </SummarySection>
          )}
          {last_anime && (
            <SummarySection title="Последнее аниме года">
              <YearAnimeLink anime={last_anime} />
            </SummarySection>
          )}
          {busiest_day && (
            <SummarySection title="Самый активный день">
              <p className="type-page capitalize">{formatReviewDay(busiest_day.day)}</p>
              <p className="mt-1.5 text-muted-foreground">
                {formatDailyDuration(busiest_day.seconds)} за день
              </p>
            </SummarySection>
          )}
        </div>
        <SummarySection className="grid justify-items-center gap-6">
          <div className="share-frame">
            <WrappedShareCard ref={cardRef} data={data} username={username} />
          </div>
          <ShareImageButton icon={Download} label="Скачать картинку" busy={busy} onClick={share} />
        </SummarySection>
      </div>
    </main>
  )
}

function SummaryHeader({ data }: { data: YearInReviewResponse }) {
  // The lookup has no fallback, so each archetype that a response can carry needs an entry in
  // wrappedArchetypes; without one, this destructuring throws and the page doesn't render.
  const { title, emoji, tone } = wrappedArchetypes[data.archetype]
  // Computed once so that the picture's figure, the animated counter, the hidden text and the word
  // form agree on one number. The visible line below the year holds just the word, so the number
  // is repeated there for screen readers.
  const hours = wholeHours(data.total_seconds)
  return (
    <header ref={riseInView} className="year-head" data-tone={tone}>
      <SunPicture picture="summary" figure={formatCount(hours)}>
        <AnimatedCounter value={hours} />
      </SunPicture>
      <div>
        <h1 className="type-hero">
          Твой год
          <br />в аниме
        </h1>
        <p className="type-title">{data.year}</p>
        <p className="year-hours">
          <span className="sr-only">{formatCount(hours)} </span>
          {hoursWord(hours)} аниме
        </p>
        <p className="chip">
          <span aria-hidden="true">{emoji}</span> {title}
        </p>
      </div>
    </header>
  )
}

function SummaryStats({ data }: { data: YearInReviewResponse }) {
  // The labels don't contain the counts, but their word forms depend on them, so a count goes both
  // to the value and to its word helper. For hours, the word follows wholeHours, as in the header,
  // while the value itself comes from formatHours.
  const { total_seconds, episodes_completed, anime_completed, longest_streak_days } = data
  // A null percentile is shown as a dash. The check compares with null instead of testing
  // truthiness, so a percentile of 0 still goes through topPercent.
  const { viewer_percentile: percentile } = data
  return (
    <dl className="year-stats">
      <SummaryStat
        value={formatHours(total_seconds)}
        label={`${hoursWord(wholeHours(total_seconds))} за год`}
        accent="flame"
      />
      <SummaryStat
        value={formatCount(episodes_completed)}
        label={`${episodesWord(episodes_completed)} целиком`}
        accent="list-watching"
      />
      <SummaryStat value={formatCount(anime_completed)} label="аниме завершено" accent="announce" />
      <SummaryStat
        value={String(longest_streak_days)}
        label={`${daysWord(longest_streak_days)} подряд`}
        accent="success"
      />
      <SummaryStat
        value={percentile === null ? '—' : `${topPercent(percentile)}%`}
        label="топ зрителей"
        accent="star"
      />
    </dl>
  )
}
