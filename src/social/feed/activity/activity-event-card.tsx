/*
 * Renders one event of the activity feed: its author, its time, a sentence about what happened
 * and, if it concerns an anime, a link to that anime.
 */
import { Link } from 'react-router'
import type { ActivityEventResponse } from '@/shared/contracts/activity.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { formatSocialRelativeTime } from '@/shared/ui/text/format-relative-time'
import { AuthorAvatar, AuthorIdentity } from '../posts/author'
import { Timestamp } from '../posts/timestamp'
import { ActivityEventSentence } from './activity-event-sentence'

/**
 * The event itself carries the author's fields, so it is passed as the author too. Without an
 * anime id, the card ends after the sentence.
 */
export function ActivityEventCard({ event }: { event: ActivityEventResponse }) {
  // The title can be null even if there is an id. The link then shows a substitute text, while the
  // image gets an empty `alt`, which screen readers skip.
  const { anilist_id: animeId, title, image } = event
  return (
    <li data-item={event.id} className="post cursor-auto">
      <AuthorAvatar author={event} />
      <div>
        <div className="post-head p-0">
          <AuthorIdentity author={event} />
          <Timestamp at={event.created_at} format={formatSocialRelativeTime} />
        </div>
        <ActivityEventSentence event={event} />
        {animeId !== null && (
          <div className="attached">
            <Link to={`/anime/${animeId}`} className="section-item">
              <span className="poster">
                <AnimeImage src={image} alt={title ?? ''} loading="lazy" />
              </span>
              <b className="type-card clamp-2">{title ?? 'Неизвестное аниме'}</b>
              <span className="type-meta">
                Перейти к деталям, чтобы узнать больше об этом тайтле.
              </span>
            </Link>
          </div>
        )}
      </div>
    </li>
  )
}
