import type { KeyboardEvent, MouseEvent } from 'react'
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { PostContent } from './post-content'
import { useOpenPost } from './post-place'

/** A post among others. All of it leads to the post's page, but for what has a purpose of its own. */
export function PostFeedItem({ post }: { post: AnyPostResponse }) {
  const openPost = useOpenPost(post.id)
  return (
    <li>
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
        <PostContent post={post} />
      </div>
    </li>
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
