import { MessageCircle } from 'lucide-react'
import { createContext, use } from 'react'
import type { PostResponse } from '@/shared/contracts/posts.contract'
import { formatPositiveCount } from '@/shared/ui/text/format-number'

/** Provided by lists, where comments are written in a dialog. */
export const OpenCommentsContext = createContext<((postId: string) => void) | null>(null)

/** A button in lists; plain text on the post's own page. */
export function CommentCount({ post }: { post: PostResponse }) {
  const openComments = use(OpenCommentsContext)
  const content = (
    <>
      <MessageCircle className="icon" />
      {formatPositiveCount(post.comments_count)}
    </>
  )
  if (!openComments) return <span title="Комментарии">{content}</span>
  return (
    <button type="button" aria-label="Комментарии" onClick={() => openComments(post.id)}>
      {content}
    </button>
  )
}
