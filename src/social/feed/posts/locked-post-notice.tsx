/*
 * Shows a lock and an invitation to follow the author where the text of a post would be. The
 * optional `id` goes on the paragraph, so that other elements can refer to it.
 */
import { Lock } from 'lucide-react'
import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { UserName } from '@/shared/identity/user-name'
import { authorName } from './author'

interface LockedPostNoticeProps {
  author: AuthorResponse
  id?: string | undefined
}

/** Replaces the text of a post that only followers can read. */
export function LockedPostNotice({ author, id }: LockedPostNoticeProps) {
  return (
    <p id={id} className="locked">
      <Lock className="icon icon-sm" />
      <span className="clamp-3">
        Подпишитесь, чтобы узнать, о чем написал <UserName>{authorName(author)}</UserName>.
      </span>
    </p>
  )
}
