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

/** A post in a list. A click anywhere but on its links and buttons opens the post's page. */
function PostCard({ post }: { post: AnyPostResponse }) {
  const openPost = useOpenPost(post.id)
  const id = useId()
  /** With a modifier key it opens in a new tab, as links do. */
  function open({ ctrlKey, metaKey, shiftKey }: MouseEvent | KeyboardEvent): void {
    if (ctrlKey || metaKey || shiftKey) openInNewTab(post.id)
    else openPost()
  }
  return (
    // biome-ignore lint/a11y/useSemanticElements: a link can't contain a post's links and buttons
    <div
      role="link"
      tabIndex={0}
      aria-label="Открыть страницу поста"
      aria-describedby={`${id}-author ${id}-text`}
      className="post"
      onClick={(event) => isCardClick(event) && open(event)}
      onMouseDown={(event) => {
        // Prevents the browser's autoscroll.
        if (event.button === middleButton && isCardClick(event)) event.preventDefault()
      }}
      onAuxClick={(event) => {
        if (event.button === middleButton && isCardClick(event)) openInNewTab(post.id)
      }}
      onKeyDown={(event) => {
        if (!isCardKeyPress(event)) return
        event.preventDefault()
        open(event)
      }}
    >
      <PostContent post={post} id={id} />
    </div>
  )
}

function openInNewTab(postId: string): void {
  window.open(postPath(postId), '_blank', 'noopener')
}

/** Excludes clicks in the card's menus, which React bubbles through portals, and clicks that end a text selection. */
function isCardClick({ currentTarget: card, target }: MouseEvent): boolean {
  return (
    target instanceof Element &&
    card.contains(target) &&
    !target.closest('a, button, input, textarea, [role="img"]') &&
    getSelection()?.isCollapsed !== false
  )
}

function isCardKeyPress({ currentTarget, target, key }: KeyboardEvent): boolean {
  return target === currentTarget && (key === 'Enter' || key === ' ')
}
