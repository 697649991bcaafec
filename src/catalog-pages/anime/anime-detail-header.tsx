/*
 * Draws the top of a title's page: poster, names, facts, genres, collections, next episode and the
 * list buttons. Apart from the session and the time zone, what it shows comes from the `anime`
 * object, so it can be drawn from a cached copy before the details arrive. As a side effect it
 * passes the outcome of the session check to the continue-watching helpers.
 */
import { Calendar } from 'lucide-react'
import { useEffect } from 'react'
import { CustomListDialog } from '@/catalog/custom-lists/custom-list-dialog'
import { ListStatusControl } from '@/catalog/library/list-status-control'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { formatDayMonth } from '@/shared/schedule/episode-dates'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { AnimePoster } from '@/shared/ui/anime/anime-image'
import {
  animeFormatLabel,
  animeStatusLabel,
  showsEpisodeCount,
} from '@/shared/ui/anime/anime-labels'
import { GenreLink } from '@/shared/ui/anime/genre-link'
import { RatingText } from '@/shared/ui/anime/poster-badges'
import { addNonBreakingSpaces } from '@/shared/ui/text/non-breaking-spaces'
import { forgetHistory, rememberViewer } from '../home/continue-watching/reserved-space'
import { AnimeCollectionsNav } from './anime-collections-nav'
import { AnimeOtherTitles } from './anime-other-titles'

interface AnimeDetailHeadProps {
  anime: AnimeDetailResponse
  /**
   * Used only for the day of the next episode, since one moment can fall on different dates in
   * different zones.
   */
  timeZone: string | undefined
}

/** The title's facts and the buttons for the viewer's lists. */
export function AnimeDetailHead({ anime, timeZone }: AnimeDetailHeadProps) {
  const { status, user } = useAuthSession()
  // Only settled outcomes act: a user is remembered, and a confirmed guest leads to
  // `forgetHistory`. While the session is loading without a user neither call runs, so a slow
  // check doesn't forget a signed-in viewer's history.
  useEffect(() => {
    if (user) rememberViewer()
    else if (status === 'guest') forgetHistory()
  }, [user, status])
  const { title, title_en: englishTitle, genres, studios, next_episode: next } = anime
  // `title` may be null: the heading is then empty and the English name takes over its class. The
  // list buttons stay mounted and are only hidden, once the session has settled without a user;
  // during loading they keep their place, so the header doesn't jump for signed-in viewers.
  return (
    <div className="anime-head">
      <div className="poster">
        <AnimePoster
          anime={anime}
          alt={title ?? ''}
          sizes="(min-width: 768px) 14rem, (min-width: 640px) 10rem, 8rem"
        />
      </div>
      <div className="names">
        <h1 className={nameClass(title)}>{title && addNonBreakingSpaces(title)}</h1>
        {englishTitle && (
          <p className={title ? undefined : nameClass(englishTitle)}>{englishTitle}</p>
        )}
      </div>
      <div className="more">
        <AnimeOtherTitles anime={anime} />
        <AnimeFacts anime={anime} />
        {genres.length > 0 && (
          <p className="genres">
            {genres.map((genre) => (
              <GenreLink key={genre} genre={genre} className="link-quiet" />
            ))}
          </p>
        )}
        <div className="notes type-meta">
          <AnimeCollectionsNav anime={anime} />
          {studios.length > 0 && <p>Студия: {studios.join(', ')}</p>}
          {next && (
            <p>
              Серия {next.episode_number} выйдет{' '}
              <time dateTime={next.released_at}>
                {formatDayMonth(new Date(next.released_at), timeZone)}
              </time>
            </p>
          )}
        </div>
        <div className="actions" hidden={!user && status !== 'loading'}>
          <ListStatusControl anilistId={anime.id} />
          <CustomListDialog animeId={anime.id} />
        </div>
      </div>
    </div>
  )
}

/**
 * A name of 60 characters still gets the plain class, one of 61 also gets `long-name`. A null or
 * empty name counts as short.
 */
function nameClass(name: string | null): string {
  return name && name.length > 60 ? 'type-work long-name' : 'type-work'
}

function AnimeFacts({ anime }: { anime: AnimeDetailResponse }) {
  const { rating, year, format, episodes, status } = anime
  // `Boolean(year)` matters for a year of 0: a bare `year &&` would print the digit, because React
  // renders the number 0.
  return (
    <p className="facts">
      <RatingText rating={rating} />
      {Boolean(year) && (
        <span className="fact">
          <Calendar className="icon icon-sm" />
          {year}
        </span>
      )}
      {showsEpisodeCount(format, episodes) && <span className="fact">{episodes} эп.</span>}
      {format && <span className="fact">{animeFormatLabel(format)}</span>}
      {status && <span className="fact">{animeStatusLabel(status)}</span>}
    </p>
  )
}
