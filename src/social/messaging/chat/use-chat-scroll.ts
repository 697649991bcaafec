import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'

interface ChatScroll {
  /** For the container that scrolls. */
  scrollRef: RefObject<HTMLDivElement | null>
  /** For an element without height that closes the container in every state. */
  bottomRef: RefObject<HTMLDivElement | null>
}

/**
 * Keeps a chat at its newest message for as long as the viewer stays there, and leaves them where they read
 * otherwise. `items` are null while there is no list; `isOwn` knows the viewer's own messages.
 */
export function useChatScroll<Item extends { id: string }>(
  items: readonly Item[] | null,
  isOwn: (item: Item) => boolean,
): ChatScroll {
  const scrollRef = useRef<HTMLDivElement>(null)
  const bottomRef = useRef<HTMLDivElement>(null)
  const previous = useRef<readonly Item[]>(null)
  const isAtBottom = useRef(true)
  /** How much of the list lay below the upper edge when it was last drawn or scrolled. */
  const below = useRef(0)

  useEffect(() => {
    const container = scrollRef.current
    const bottom = bottomRef.current
    if (!container || !bottom) return
    let top = container.scrollTop
    const onScroll = () => {
      // The end also goes out of sight when a message arrives; only the way up leaves it.
      if (container.scrollTop < top) isAtBottom.current = isInSight(bottom, container)
      top = container.scrollTop
      below.current = container.scrollHeight - top
    }
    const sight = new IntersectionObserver(
      (entries) => {
        if (entries.at(-1)?.isIntersecting) isAtBottom.current = true
      },
      { root: container },
    )
    const size = new ResizeObserver(() => {
      if (isAtBottom.current) scrollToEnd(container, 'instant')
      below.current = container.scrollHeight - container.scrollTop
    })
    sight.observe(bottom)
    size.observe(container)
    container.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      sight.disconnect()
      size.disconnect()
      container.removeEventListener('scroll', onScroll)
    }
  }, [])

  useLayoutEffect(() => {
    const before = previous.current
    previous.current = items
    const container = scrollRef.current
    const last = items?.at(-1)
    if (!container || !last) return
    if (!before) {
      isAtBottom.current = true
      scrollToEnd(container, 'instant')
    } else if (last.id !== before.at(-1)?.id) {
      const isNew = !before.some(({ id }) => id === last.id)
      if (isNew && isOwn(last)) isAtBottom.current = true
      if (isAtBottom.current) scrollToEnd(container, 'auto')
    } else if (items?.[0]?.id !== before[0]?.id) {
      // Older messages came in above: what the viewer reads stays where it is.
      container.scrollTo({ top: container.scrollHeight - below.current, behavior: 'instant' })
    }
    below.current = container.scrollHeight - container.scrollTop
  }, [items, isOwn])

  return { scrollRef, bottomRef }
}

function scrollToEnd(container: HTMLElement, behavior: ScrollBehavior): void {
  container.scrollTo({ top: container.scrollHeight - container.clientHeight, behavior })
}

function isInSight(bottom: HTMLElement, container: HTMLElement): boolean {
  // Places on a scaled screen are no whole pixels.
  return bottom.getBoundingClientRect().top <= container.getBoundingClientRect().bottom + 1
}
