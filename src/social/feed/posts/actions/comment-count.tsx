import { MessageCircle } from 'lucide-react'
import { createContext, use } from 'react'
import type { PostResponse } from '@/shared/contracts/posts.contract'
import { formatPositiveCount } from '@/shared/ui/text/format-number'

/** Given by lists, whose posts are commented on in a dialog. */
export const OpenCommentsContext = createContext<((postId: string) => void) | null>(null)

/** A button where it leads to the comments; a mere figure on the post's own page. */
export function CommentCount({ post }: { post: PostResponse }) {
  const openComments = use(OpenCommentsContext)
  const figure = (
    <>
      <MessageCircle className="icon" />
      {formatPositiveCount(post.comments_count)}
    </>
  )
  if (!openComments) return <span title="Комментарии">{figure}</span>
  return (
    <button type="button" aria-label="Комментарии" onClick={() => openComments(post.id)}>
      {figure}
    </button>
  )
}
