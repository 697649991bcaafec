import { Lock } from 'lucide-react'
import type { AuthorResponse } from '@/shared/contracts/posts.contract'
import { UserName } from '@/shared/identity/user-name'
import { authorName } from './author'

/** Stands in the place of what only followers may read. */
export function LockedPostNotice({ author }: { author: AuthorResponse }) {
  return (
    <p className="locked">
      <Lock className="icon icon-sm" />
      Подпишитесь, чтобы узнать, о чем написал <UserName>{authorName(author)}</UserName>.
    </p>
  )
}
