/*
 * Shows one title of the review list with its status, its review method if there is one, and a
 * button that passes the title's id to `onOpen`.
 */
import { memo, useId } from 'react'
import type { ContentReviewListItem } from '@/shared/contracts/admin-content-review.contract'
import { Button } from '@/shared/ui/button'
import { contentReviewMethodLabels, contentReviewStatusLabels } from './content-review-words'

interface ContentReviewRowProps {
  review: ContentReviewListItem
  onOpen: (animeId: number) => void
}

/**
 * `memo` compares props by identity, so it skips a render only if the parent passes the same
 * `review` object and a stable `onOpen`.
 */
export const ContentReviewRow = memo(function ContentReviewRow({
  review: { anime_id, title, status, review_method },
  onOpen,
}: ContentReviewRowProps) {
  // The button's text repeats from row to row; this id ties each button to its title for screen
  // readers.
  const titleId = useId()
  return (
    <li className="admin-row">
      <span>
        <b id={titleId} className="type-card clamp-1">
          {title ?? `Аниме ${anime_id}`}
        </b>
        <span className="type-meta">
          {contentReviewStatusLabels[status]}
          {review_method && ` · ${contentReviewMethodLabels[review_method]}`}
        </span>
      </span>
      <Button
        variant="outline"
        size="sm"
        aria-describedby={titleId}
        onClick={() => onOpen(anime_id)}
      >
        {status === 'pending' ? 'Проверить' : 'Изменить решение'}
      </Button>
    </li>
  )
})
