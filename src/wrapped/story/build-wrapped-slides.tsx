/*
 * Turns a review into the ordered list of slides that the story pages through. Each entry pairs a
 * key with a ready React element, and a condition in front of an entry decides whether the year
 * has data for it. The order of the array is the order of the story. Intro, hours, monthly,
 * archetype and share have no condition, so the list has at least five slides, which satisfies
 * `useStoryIndex`.
 */
import type { ReactNode } from 'react'
import type { YearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { MonthlySlide, PaceSlide, WeekdaySlide } from './slides/activity-slides'
import { ArchetypeSlide, ShareSlide } from './slides/closing-slides'
import { BucketSlide, FirstLastSlide, TopAnimeSlide } from './slides/favorites-slides'
import {
  BusiestDaySlide,
  EpisodesSlide,
  HoursSlide,
  IntroSlide,
  PercentileSlide,
} from './slides/number-slides'

export interface WrappedSlide {
  /**
   * Has to be unique in the list: `SlideTransition` uses it as the React key and compares it to
   * notice a change of slide.
   */
  key: string
  node: ReactNode
}

/** The slides of the year. Those without data are left out. */
export function buildWrappedSlides(
  review: YearInReviewResponse,
  username: string | null,
): WrappedSlide[] {
  const { episodes_completed, anime_completed, top_anime, top_genres, top_studios } = review
  // Compared with null below, not tested for truth, because a percentile of 0 is data too and has
  // its slide.
  const { first_anime, last_anime, busiest_day, viewer_percentile: percentile } = review
  // A failed condition leaves false in its place. That keeps the whole order readable in one
  // array.
  const slides: (WrappedSlide | false)[] = [
    { key: 'intro', node: <IntroSlide year={review.year} /> },
    { key: 'hours', node: <HoursSlide seconds={review.total_seconds} /> },
    (episodes_completed > 0 || anime_completed > 0) && {
      key: 'episodes',
      node: (
        <EpisodesSlide episodes_completed={episodes_completed} anime_completed={anime_completed} />
      ),
    },
    { key: 'monthly', node: <MonthlySlide review={review} /> },
    review.weekday_distribution.some((seconds) => seconds > 0) && {
      key: 'weekday',
      node: <WeekdaySlide review={review} />,
    },
    review.active_days_count > 0 && { key: 'pace', node: <PaceSlide review={review} /> },
    top_genres.length > 0 && {
      key: 'genres',
      node: <BucketSlide of="genres" items={top_genres} />,
    },
    top_studios.length > 0 && {
      key: 'studios',
      node: <BucketSlide of="studios" items={top_studios} />,
    },
    top_anime.length > 0 && { key: 'top-anime', node: <TopAnimeSlide items={top_anime} /> },
    (first_anime !== null || last_anime !== null) && {
      key: 'first-last',
      node: <FirstLastSlide first_anime={first_anime} last_anime={last_anime} />,
    },
    busiest_day !== null && { key: 'busiest-day', node: <BusiestDaySlide {...busiest_day} /> },
    percentile !== null && {
      key: 'percentile',
      node: <PercentileSlide percentile={percentile} />,
    },
    { key: 'archetype', node: <ArchetypeSlide archetype={review.archetype} /> },
    { key: 'share', node: <ShareSlide review={review} username={username} /> },
  ]
  // Comparing with false also narrows the element type, so the result fits the return type without
  // a cast.
  return slides.filter((slide) => slide !== false)
}
