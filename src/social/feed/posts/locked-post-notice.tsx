import { Lock } from 'lucide-react'
import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { UserName } from '@/shared/identity/user-name'
import { authorName } from './author'

interface LockedPostNoticeProps {
  author: AuthorResponse
  id?: string | undefined
}

/** Stands in the place of what only followers may read. */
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
