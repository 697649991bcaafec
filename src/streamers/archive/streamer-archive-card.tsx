/*
 * Renders one anime of a streamer's archive as a poster card that links to its page under that
 * streamer. The card combines the title, the streamer's rating, and a line with the number of
 * recordings and the status.
 */
import { ListVideo, Star } from 'lucide-react'
import { memo } from 'react'
import { Link } from 'react-router'
import type {
  StreamerArchive,
  StreamerDetail,
  StreamerRecording,
} from '@/shared/contracts/streamers.contract'
import { ratingRange } from '@/shared/contracts/tables/streamers'
import { AnimePoster } from '@/shared/ui/anime/anime-image'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { russianPlural } from '@/shared/ui/text/russian-plural'
import { streamerArchiveStatusLabels } from '../streamer-labels'

interface StreamerArchiveCardProps {
  streamer: StreamerDetail
  archive: StreamerArchive
}

/**
 * Rendering is skipped while both props are the same objects, so callers should pass the streamer
 * and archive on without copying them.
 */
export const StreamerArchiveCard = memo(function StreamerArchiveCard({
  streamer,
  archive: { anime, rating, recordings, status },
}: StreamerArchiveCardProps) {
  const title = animeDisplayTitle(anime)
  // A missing status leaves an empty value here, which the filter below removes, so no separator
  // is left hanging after the recording count.
  const facts = [recordingCount(recordings), status && streamerArchiveStatusLabels[status]]
  // The link has no content of its own, so its label supplies the name for screen readers. The
  // badge is tested against null, so a rating of 0 would still be shown.
  return (
    <article className="card">
      <Link
        to={`/streamers/${streamer.id}/anime/${anime.id}`}
        className="card-link"
        aria-label={title}
      />
      <div className="poster">
        <AnimePoster
          anime={anime}
          sizes="(min-width: 1280px) 18vw, (min-width: 1024px) 23vw, (min-width: 640px) 30vw, 45vw"
          loading="lazy"
        />
        {rating !== null && (
          <div className="card-top justify-end">
            <span
              className="poster-badge"
              role="img"
              aria-label={`Оценка ${streamer.name}: ${rating} из ${ratingRange.ratingMax}`}
            >
              <Star className="icon icon-xs star" />
              {rating}
            </span>
          </div>
        )}
      </div>
      <div className="card-text">
        <h2 className="type-card clamp-2">{title}</h2>
        <p className="status-line wrap-anywhere">
          <ListVideo className="icon icon-xs" />
          {facts.filter(Boolean).join(' · ')}
        </p>
      </div>
    </article>
  )
})

/**
 * Zero has its own wording. Other counts take the matching Russian plural form, such as "1
 * запись", "3 записи" and "5 записей".
 */
function recordingCount({ length }: readonly StreamerRecording[]): string {
  if (length === 0) return 'Без записей'
  return `${length} ${russianPlural(length, { one: 'запись', few: 'записи', many: 'записей' })}`
}
