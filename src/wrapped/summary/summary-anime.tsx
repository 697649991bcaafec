/*
 * Renders anime from the yearly review as links to their own pages, either as a showcase with one
 * large winner and the remaining posters or as a single compact link. In both, the poster is
 * hidden from screen readers, since the title beside it already names the link.
 */
import { Link } from 'react-router'
import type { YearInReviewAnimeResponse } from '@/shared/contracts/year-in-review.contract'
import { YearAnimePoster, YearPosterLinks } from '../components/year-anime-poster'
import { formatHours, yearAnimeTitle } from '../review-formats'

export function TopAnimeShowcase({ items }: { items: readonly YearInReviewAnimeResponse[] }) {
  const [first, ...others] = items
  // An empty list renders nothing, and past this line the winner is known to exist.
  if (!first) return null
  // A title of 41 characters or more gets type-page instead of type-hero; one of exactly 40 keeps
  // type-hero.
  const title = yearAnimeTitle(first)
  return (
    <div className="year-showcase">
      <Link to={`/anime/${first.anime_id}`} className="year-winner">
        <span className="first-place" aria-hidden="true">
          <span className="poster year-poster">
            <YearAnimePoster anime={first} nativeWhenUnknown />
          </span>
        </span>
        <span className="sr-only">№1</span>
        <b className={title.length > 40 ? 'type-page' : 'type-hero'}>{title}</b>
        <span>
          {formatHours(first.watched_seconds)} ч · {first.episodes_completed} сер.
        </span>
      </Link>
      <YearPosterLinks items={others} />
    </div>
  )
}

export function YearAnimeLink({ anime }: { anime: YearInReviewAnimeResponse }) {
  return (
    <Link to={`/anime/${anime.anime_id}`} className="year-anime-link">
      <span className="poster year-poster" aria-hidden="true">
        <YearAnimePoster anime={anime} />
      </span>
      <b className="type-card">{yearAnimeTitle(anime)}</b>
    </Link>
  )
}
