import { type KeyboardEvent, type MouseEvent, useId } from 'react'
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { VirtualizedListItem } from '@/shared/ui/lists/virtualized-list-item'
import { PostContent } from './post-content'
import { postPath, useOpenPost } from './post-navigation'

const middleButton = 1

export function PostFeedItem({ post }: { post: AnyPostResponse }) {
  return (
    <VirtualizedListItem item={post} name={post.id}>
      <PostCard post={post} />
    </VirtualizedListItem>
  )
}

/** A post among others. All of it leads to the post's page, but for what has a purpose of its own. */
function PostCard({ post }: { post: AnyPostResponse }) {
  const openPost = useOpenPost(post.id)
  const id = useId()
  /** Links open beside the page for those who hold such a key. */
  function follow({ ctrlKey, metaKey, shiftKey }: MouseEvent | KeyboardEvent): void {
    if (ctrlKey || metaKey || shiftKey) openBeside(post.id)
    else openPost()
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a real link may not hold a post's links and buttons
    <div
      role="link"
      tabIndex={0}
      aria-label="Открыть страницу поста"
      aria-describedby={`${id}-author ${id}-text`}
      className="post"
      onClick={(event) => isOnCardItself(event) && follow(event)}
      onMouseDown={(event) => {
        // Else the browser begins to scroll with the mouse.
        if (event.button === middleButton && isOnCardItself(event)) event.preventDefault()
      }}
      onAuxClick={(event) => {
        if (event.button === middleButton && isOnCardItself(event)) openBeside(post.id)
      }}
      onKeyDown={(event) => {
        if (!isPressOfCard(event)) return
        event.preventDefault()
        follow(event)
      }}
    >
      <PostContent post={post} id={id} />
    </div>
  )
}

function openBeside(postId: string): void {
  window.open(postPath(postId), '_blank', 'noopener')
}

/** Not a click in one of the card's menus, which React reports here too, nor one that ends a selection of text. */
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
