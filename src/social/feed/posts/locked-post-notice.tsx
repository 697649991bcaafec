import { Lock } from 'lucide-react'
import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { authorName } from './author'

/** Stands in the place of what only followers may read. */
export function LockedPostNotice({
  author,
  id,
}: {
  author: AuthorResponse
  id?: string | undefined
}) {
  return (
    <p id={id} className="locked">
      <Lock className="icon icon-sm" />
      <span className="clamp-3">
        Подпишитесь, чтобы узнать, о чем написал {authorName(author)}.
      </span>
    </p>
  )
}
