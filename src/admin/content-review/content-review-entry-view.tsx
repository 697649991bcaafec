/*
 * Renders one review entry read-only: the current status with links, how and when it was decided,
 * and the source's description, genres and tags. Everything comes from the `entry` prop, and each
 * missing value has its own fallback.
 */
import { clsx } from 'clsx'
import { Link } from 'react-router'
import type { ContentReviewResponse } from '@/shared/contracts/admin-content-review.contract'
import { contentReviewMethodLabels, contentReviewStatusLabels } from './content-review-labels'
import { zadListUrl } from './zadlist-url'

/**
 * Spread onto both links. `noopener` denies the opened page a handle on this window, and
 * `noreferrer` withholds the referring address.
 */
const newTab = { target: '_blank', rel: 'noopener noreferrer' }

export function ContentReviewEntryView({ entry }: { entry: ContentReviewResponse }) {
  // The review date is shown only beside a method: with `review_method` null, `reviewed_at` is not
  // rendered even if it is set.
  const { anime_id, status, review_method, reviewed_at } = entry
  // Only a null description gets the fallback text; an empty string leaves a blank paragraph.
  // Empty genre and tag lists join to '' and so do fall back.
  const { description, genres, tags } = entry.metadata
  return (
    <div className="grid gap-4">
      <div>
        <p className="facts">
          <b className={clsx(status === 'restricted' && 'text-destructive')}>
            {contentReviewStatusLabels[status]}
          </b>
          <Link className="link" to={`/anime/${anime_id}`} {...newTab}>
            Карточка аниме
          </Link>
          <a className="link" href={zadListUrl(anime_id)} {...newTab}>
            Открыть ZadList
          </a>
        </p>
        {review_method && (
          <p className="type-meta mt-1">
            {contentReviewMethodLabels[review_method]}
            {reviewed_at && ` · ${new Date(reviewed_at).toLocaleString('ru-RU')}`}
          </p>
        )}
      </div>
      <div>
        <h3 className="type-card">Описание источника</h3>
        <p className="mt-1 whitespace-pre-line">
          {description ?? 'Описание в источнике отсутствует.'}
        </p>
        <p className="type-meta mt-2">Жанры: {genres.join(', ') || 'не указаны'}</p>
      </div>
      <details>
        <summary>Полные теги источника ({tags.length})</summary>
        <p className="type-meta mt-2">
          {tags.join(', ') || 'Источник вернул пустой список тегов.'}
        </p>
      </details>
    </div>
  )
}
