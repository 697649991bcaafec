/*
 * Describes one matched scene together with its entry in the catalogue. The match itself supplies
 * episode, time and similarity at once, while useAnimeDetail looks up the title by its AniList id
 * and adds the poster, the catalogue title and the link. As long as that data is absent, the title
 * from the match is shown. The buttons passed as children appear in either case.
 */
import { LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { useAnimeDetail } from '@/catalog/api/anime-detail-api'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'
import { AnimePoster } from '@/shared/ui/anime/anime-image'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { formatDuration } from '@/shared/ui/text/format-duration'
import { formatSimilarity, matchDisplayTitle, matchEpisodeLabel } from './frame-match-labels'

interface FrameMatchDetailsProps {
  match: FrameSearchMatchResponse
  /**
   * Further actions, placed in the same row as the link to the title.
   */
  children: ReactNode
}

export function FrameMatchDetails({ match, children }: FrameMatchDetailsProps) {
  const detail = useAnimeDetail(match.anilist.id)
  const { data: anime, isFetching } = detail
  // Used twice: as the visible text, and in the label that says it is a moment within the file.
  const time = formatDuration(match.at)
  // A title that is missing from the catalogue is an expected outcome, so it gets a plain note in
  // place of the error alert. Other errors still go to the alert.
  const isUnknown = isNotFoundError(detail.error)
  return (
    <div className="match-found">
      <div className="poster">
        {anime?.image && (
          <AnimePoster anime={anime} sizes="(min-width: 640px) 5rem, 4rem" loading="lazy" />
        )}
      </div>
      <div>
        <h3 className="type-title">{anime?.title ?? matchDisplayTitle(match)}</h3>
        <p className="facts">
          <span className="chip">{matchEpisodeLabel(match)}</span>
          <span className="chip num" role="img" aria-label={`Момент в файле: ${time}`}>
            {time}
          </span>
          <span className="type-meta">
            Сходство кадров{' '}
            <b className="num text-foreground">{formatSimilarity(match.similarity)}</b>
          </span>
        </p>
        {match.episode_start !== match.episode_end && (
          <p className="type-meta">Время указано внутри файла, объединяющего несколько серий.</p>
        )}
        {isUnknown ? (
          <p className="type-meta">Этого аниме пока нет в каталоге Vantik.</p>
        ) : (
          <QueryErrorAlert query={detail} text={describeError} />
        )}
        <div className="mt-1 flex flex-wrap gap-2">
          {anime && (
            <Button asChild>
              <Link to={`/anime/${anime.id}`}>Открыть в Vantik</Link>
            </Button>
          )}
          {!anime && isFetching && (
            <p role="status" className="flex min-h-11 items-center gap-2 pr-4">
              <LoaderCircle className="icon icon-sm spin" />
              Загрузка…
            </p>
          )}
          {children}
        </div>
      </div>
    </div>
  )
}
