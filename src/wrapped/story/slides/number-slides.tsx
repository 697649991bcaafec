/*
 * Shows slides built around one big number in a picture. They share `SunSlide`, which places the
 * number in the scene and the text above and below it. `StorySlide` hides its picture from screen
 * readers, so each slide repeats its number in the text, mostly as `sr-only`. When a number
 * changes, the figure, the counter and the hidden text have to change together.
 */
import type { ReactNode } from 'react'
import type {
  YearInReviewBusiestDayResponse,
  YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { AnimatedCounter } from '../../components/animated-counter'
import { SunPicture } from '../../components/sun-picture'
import {
  episodesWord,
  formatCount,
  formatDays,
  formatHours,
  formatReviewDay,
  hoursWord,
  topPercent,
  wholeHours,
} from '../../review-formats'
import { StorySlide } from '../story-slide'

interface SunSlideProps {
  /** The name of the slide's picture and colours. */
  picture: string
  /** The number in the sun, in its final form. */
  figure: string
  /**
   * Passed to `SunPicture` as its children, such as a counter that runs up to the figure. The
   * intro and the busiest day leave it out.
   */
  sun?: ReactNode
  /** Shown in the sky. */
  above: ReactNode
  /** Shown on the land. */
  below: ReactNode
}

/** A slide with one number in its picture. */
function SunSlide({ picture, figure, sun, above, below }: SunSlideProps) {
  // One name serves both the picture here and the tone of the slide below, so the two can't drift
  // apart.
  const scene = (
    <SunPicture picture={picture} figure={figure}>
      {sun}
    </SunPicture>
  )
  return (
    <StorySlide tone={picture} picture={scene} className="story-scene">
      <div>{above}</div>
      <div>{below}</div>
    </StorySlide>
  )
}

/**
 * The year is visible in the picture alone, so the heading repeats it as hidden text.
 */
export function IntroSlide({ year }: { year: number }) {
  return (
    <SunSlide
      picture="intro"
      figure={String(year)}
      above={
        <h1 className="type-hero">
          Твой год
          <br />в аниме
          <span className="sr-only">, {year}</span>
        </h1>
      }
      below={<p>Свайпай или тапай по краям, чтобы листать.</p>}
    />
  )
}

export function HoursSlide({ seconds }: { seconds: number }) {
  // The counter needs a number, while `figure` is finished text. The word after it is also chosen
  // from the whole hours, so that its form agrees with the number shown.
  const hours = wholeHours(seconds)
  return (
    <SunSlide
      picture="hours"
      figure={formatHours(seconds)}
      sun={<AnimatedCounter value={hours} />}
      above={<p className="type-title">В этом году ты посмотрел</p>}
      below={
        <>
          <h1 className="type-hero">
            <span className="sr-only">{formatHours(seconds)} </span>
            {hoursWord(hours)} аниме 🔥
          </h1>
          <p>Это {formatDays(seconds)} суток непрерывного просмотра. Неплохо!</p>
        </>
      }
    />
  )
}

type Completed = Pick<YearInReviewResponse, 'episodes_completed' | 'anime_completed'>

/**
 * `episodes` can be 0 here: the slide is also built when just `anime_completed` is above 0. The
 * second counter stands in the text and not in the picture, so it is hidden itself and has its own
 * spoken copy.
 */
export function EpisodesSlide({ episodes_completed: episodes, anime_completed: anime }: Completed) {
  return (
    <SunSlide
      picture="episodes"
      figure={formatCount(episodes)}
      sun={<AnimatedCounter value={episodes} />}
      above={<p className="type-title">Серия за серией</p>}
      below={
        <>
          <h1 className="type-hero">
            <span className="sr-only">{formatCount(episodes)} </span>
            {episodesWord(episodes)} до конца
          </h1>
          <p>
            <b className="num" aria-hidden="true">
              <AnimatedCounter value={anime} />
            </b>
            <span className="sr-only">{formatCount(anime)}</span> аниме завершено полностью 🏁
          </p>
        </>
      }
    />
  )
}

/**
 * `buildWrappedSlides` spreads `busiest_day` into these props, so their names have to match the
 * fields of the response.
 */
export function BusiestDaySlide({ day, seconds }: YearInReviewBusiestDayResponse) {
  return (
    <SunSlide
      picture="busiest-day"
      figure={formatHours(seconds)}
      above={
        <>
          <p className="type-title">Твой марафонский день</p>
          <h1 className="type-hero capitalize">{formatReviewDay(day)}</h1>
        </>
      }
      below={
        <>
          <p className="type-hero">
            <span className="sr-only">{formatHours(seconds)} </span>
            {hoursWord(wholeHours(seconds))}
          </p>
          <p>В этот день ты не мог оторваться от экрана. Понимаем 😎</p>
        </>
      }
    />
  )
}

export function PercentileSlide({ percentile }: { percentile: number }) {
  // The big number is the viewer's place from the top, while the sentence at the bottom uses the
  // percentile itself. That one is rounded down, so 87.6 reads as 87% and doesn't claim more than
  // was reached. A percentile of 0 gets here too.
  const top = topPercent(percentile)
  return (
    <SunSlide
      picture="place"
      figure={`${top}%`}
      sun={
        <>
          <AnimatedCounter value={top} />%
        </>
      }
      above={
        <>
          <p className="type-title">А вот это уже статус</p>
          <p className="type-hero">
            Топ <span className="sr-only">{top}%</span>
          </p>
        </>
      }
      below={
        <>
          <h1 className="type-hero">зрителей Vantik</h1>
          <p>
            Ты посмотрел больше аниме, чем {Math.floor(percentile)}% активных зрителей за этот год.
          </p>
        </>
      }
    />
  )
}
