/*
 * Renders one title of an admin list with its facts and a single button, which reports the title's
 * id to the parent.
 */
import { memo, useId } from 'react'
import { Button } from '@/shared/ui/controls/button'

interface AnimeRowProps {
  animeId: number
  title: string
  facts: string
  action: string
  onAction: (animeId: number) => void
}

/**
 * `memo` skips a render only while all props are equal by identity, so `onAction` should be a
 * stable function. It takes the id so that all rows can share one.
 */
export const AnimeRow = memo(function AnimeRow(props: AnimeRowProps) {
  const { animeId, title, facts, action, onAction } = props
  const titleId = useId()
  return (
    <li className="admin-row">
      <span>
        <b id={titleId} className="type-card block sm:line-clamp-1">
          {title}
        </b>
        <span className="type-meta">{facts}</span>
      </span>
      <Button
        variant="outline"
        size="sm"
        aria-describedby={titleId}
        onClick={() => onAction(animeId)}
      >
        {action}
      </Button>
    </li>
  )
})
