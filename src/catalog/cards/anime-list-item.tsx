/*
 * Draws a title as a row with its poster, names, rating, genres, synopsis and a line of facts.
 * Optional parts such as the genres and the synopsis are left out when empty. The link to the
 * title's page is a sibling of the content, so that the genre links aren't nested in it. Row and
 * skeleton are memoized: an update of the parent renders a row again only if it passes another
 * `anime` object.
 */
import { Calendar, Layers } from 'lucide-react'
import { memo } from 'react'
import { Link } from 'react-router'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { AnimePoster } from '@/shared/ui/anime/anime-image'
import {
  animeDisplayTitle,
  animeFormatLabel,
  animeStatusLabel,
  showsEpisodeCount,
} from '@/shared/ui/anime/anime-labels'
import { GenreLink } from '@/shared/ui/anime/genre-link'
import { RatingText } from '@/shared/ui/anime/poster-badges'

/** A title as a row with its synopsis. */
export const AnimeListItem = memo(function AnimeListItem({ anime }: { anime: AnimeResponse }) {
  // The heading uses `title` alone, without the card's fallback to other names. If it's null, the
  // English name below takes over the heading's style. If both names are the same, the second line
  // is left out. The link's label is independent of this and comes from `animeDisplayTitle`.
  const { title, title_en: englishTitle, rating, genres, synopsis } = anime
  return (
    <article className="row">
      <Link to={`/anime/${anime.id}`} className="card-link" aria-label={animeDisplayTitle(anime)} />
      <div className="poster">
        <AnimePoster
          anime={anime}
          alt={title ?? ''}
          sizes="(min-width: 640px) 11rem, 5rem"
          loading="lazy"
        />
      </div>
      <div className="row-title">
        <div className="min-w-0">
          <h3 className="type-title sm:line-clamp-2">{title}</h3>
          {englishTitle && englishTitle !== title && (
            <p className={title ? 'type-meta truncate' : 'type-title sm:line-clamp-2'}>
              {englishTitle}
            </p>
          )}
        </div>
        <RatingText rating={rating} />
      </div>
      {genres.length > 0 && (
        <p className="genres relative z-2 justify-self-start">
          {genres.slice(0, 4).map((genre) => (
            <GenreLink key={genre} genre={genre} className="link-quiet" />
          ))}
        </p>
      )}
      {synopsis && <p className="type-read line-clamp-3 sm:line-clamp-4">{synopsis}</p>}
      <RowFacts {...anime} />
    </article>
  )
})

/**
 * `Boolean` matters for a year of 0, which React would print if it were the result of `year && …`.
 * The format and the status are compared with null, and whether the episodes are shown depends on
 * the format too.
 */
function RowFacts({ year, format, episodes, status }: AnimeResponse) {
  return (
    <p className="row-foot type-meta">
      {Boolean(year) && (
        <span>
          <Calendar className="icon icon-sm" />
          {year}
        </span>
      )}
      {showsEpisodeCount(format, episodes) && (
        <span>
          <Layers className="icon icon-sm" />
          {episodes} эп.
        </span>
      )}
      {format !== null && <span>{animeFormatLabel(format)}</span>}
      {status !== null && <span>{animeStatusLabel(status)}</span>}
    </p>
  )
}

/**
 * Follows the order of the real row: poster, names with rating, genres, synopsis, facts. A change
 * to the row's structure has to be repeated here, or the content shifts when the titles arrive.
 */
export const AnimeListItemSkeleton = memo(function AnimeListItemSkeleton() {
  return (
    <div className="row" aria-hidden="true">
      <div className="poster bone" />
      <div className="row-title">
        <div className="grid grow gap-2">
          <i className="bone h-5 w-3/4" />
          <i className="bone h-4 w-1/2" />
        </div>
        <i className="bone h-5 w-10" />
      </div>
      <div className="flex gap-3">
        <i className="bone h-6 w-16" />
        <i className="bone h-6 w-20" />
        <i className="bone h-6 w-14" />
      </div>
      <div className="grid max-w-170 gap-2">
        <i className="bone h-4" />
        <i className="bone h-4" />
        <i className="bone h-4 w-2/3" />
      </div>
      <div className="flex gap-4">
        <i className="bone h-4 w-12" />
        <i className="bone h-4 w-14" />
        <i className="bone h-4 w-20" />
      </div>
    </div>
  )
})
