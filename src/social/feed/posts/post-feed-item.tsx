import { type KeyboardEvent, type MouseEvent, useState } from 'react'
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { PostCommentDialog } from './post-comment-dialog'
import { PostContent } from './post-content'
import { useOpenPost } from './post-place'

interface PostFeedItemProps {
  post: AnyPostResponse
  /** For a host that shows the comment dialog itself; else the card has one of its own. */
  onCommentsOpen?: () => void
}

/** A post among others. All of it leads to the post's page, but for what has a purpose of its own. */
export function PostFeedItem({ post, onCommentsOpen }: PostFeedItemProps) {
  const [commentsOpen, setCommentsOpen] = useState(false)
  const openPost = useOpenPost(post.id)
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a real link may not hold a post's links and buttons */}
      <div
        role="link"
        tabIndex={0}
        aria-label="Открыть страницу поста"
        className="post"
        onClick={(event) => isOnCardItself(event) && openPost()}
        onKeyDown={(event) => {
          if (!isPressOfCard(event)) return
          event.preventDefault()
          openPost()
        }}
      >
        <PostContent
          post={post}
          onCommentsClick={onCommentsOpen ?? (() => setCommentsOpen(true))}
        />
      </div>
      {!onCommentsOpen && !post.is_locked && (
        <PostCommentDialog postId={post.id} open={commentsOpen} onOpenChange={setCommentsOpen} />
      )}
    </>
  )
}

/** The card's menus stand elsewhere in the document, and whoever selects text ends with a click too. */
function isOnCardItself({ currentTarget: card, target }: MouseEvent): boolean {
  return (
    target instanceof Element &&
    card.contains(target) &&
    !target.closest('a, button, input, textarea, [role="img"]') &&
    getSelection()?.isCollapsed !== false
  )
}

function isPressOfCard({ currentTarget, target, key }: KeyboardEvent): boolean {
  return target === currentTarget && (key === 'Enter' || key === ' ')
}
