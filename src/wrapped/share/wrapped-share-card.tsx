/*
 * Lays out one year's results as a card: archetype, three figures, then the top anime and genre if
 * there are any. Values come straight from the response and pass through the formatters, so the
 * card holds no state. The caller's ref lands on the outer article, which is the element that gets
 * turned into an image.
 */
import type { Ref } from 'react'
import type { YearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { wrappedArchetypes } from '../archetypes'
import {
  episodesWord,
  formatCount,
  formatHours,
  hoursWord,
  wholeHours,
  yearAnimeTitle,
} from '../review-formats'
import './share-card.css'

interface WrappedShareCardProps {
  data: YearInReviewResponse
  /**
   * Null leaves the handle out of the footer.
   */
  username: string | null
  /**
   * `useShareImage` reads the card through this ref, and does nothing when it is empty.
   */
  ref?: Ref<HTMLElement>
}

/** The year on a small card. It contains only text, so that its image needs no files but fonts. */
export function WrappedShareCard({ data, username, ref }: WrappedShareCardProps) {
  const { title, tagline, emoji, tone } = wrappedArchetypes[data.archetype]
  // The first entry is taken as the favourite. An empty list gives undefined, which drops that
  // block below.
  const [favourite] = data.top_anime
  const [genre] = data.top_genres
  return (
    <article ref={ref} className="share-card" data-tone={tone}>
      <header>
        <span>Vantik Wrapped</span>
        <span>{data.year}</span>
      </header>
      <div>
        <p className="share-emoji" aria-hidden="true">
          {emoji}
        </p>
        <h2>{title}</h2>
        <p>{tagline}</p>
      </div>
      <dl>
        <Figure
          value={formatHours(data.total_seconds)}
          label={hoursWord(wholeHours(data.total_seconds))}
        />
        <Figure
          value={formatCount(data.episodes_completed)}
          label={episodesWord(data.episodes_completed)}
        />
        <Figure value={formatCount(data.anime_completed)} label="аниме" />
      </dl>
      {favourite && (
        <div>
          <p className="share-caption">Аниме №1</p>
          <p className="share-title clamp-2">{yearAnimeTitle(favourite)}</p>
        </div>
      )}
      {genre && (
        <p>
          Любимый жанр — <b>{genre.name}</b>
        </p>
      )}
      <footer>
        {username !== null && <span>@{username}</span>}
        <span>vantik</span>
      </footer>
    </article>
  )
}

/**
 * The caller picks the word form for the label, so it has to come from the same number as `value`.
 */
function Figure({ value, label }: { value: string; label: string }) {
  return (
    <div>
      <dt>{label}</dt>
      <dd className="num">{value}</dd>
    </div>
  )
}
