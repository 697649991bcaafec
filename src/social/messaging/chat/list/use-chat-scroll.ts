import {
  createContext,
  type RefObject,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react'

/** A press that closes one message's menu may open another one's within this time, in milliseconds. */
const menuSwitchMs = 300
/** How long after scrolling the date stays visible, in milliseconds. */
const dateHideDelayMs = 1000

/** Pauses automatic scrolling in a chat, e.g. while a menu is open. The returned function resumes it. */
export const PauseAutoScrollContext = createContext<(() => () => void) | null>(null)

interface ChatScroll {
  /** The scroll container. */
  scrollRef: RefObject<HTMLDivElement | null>
  /** An element without height at the container's end. */
  bottomRef: RefObject<HTMLDivElement | null>
  /** For `PauseAutoScrollContext`. */
  pauseAutoScroll: () => () => void
}

/**
 * Scrolls a chat to new messages while the viewer is at its end. Elsewhere it keeps their scroll position (scroll
 * anchoring: Safari has none). `isAtEnd` tells which. `items` are null until the list has loaded.
 */
export function useChatScroll<Item extends { id: string }>(
  items: readonly Item[] | null,
  isOwn: (item: Item) => boolean,
  isAtEnd?: RefObject<boolean>,
): ChatScroll {
  const scrollRef = useRef<HTMLDivElement>(null)
  const bottomRef = useRef<HTMLDivElement>(null)
  const previous = useRef<readonly Item[]>(null)
  const localIsAtEnd = useRef(true)
  const isAtBottom = isAtEnd ?? localIsAtEnd
  const anchor = useRef<ScrollAnchor>({ scrollTop: 0, visible: [] })
  const pauses = useRef(0)

  const pauseAutoScroll = useCallback(() => {
    pauses.current += 1
    const container = scrollRef.current
    // Stops a smooth scroll that is still running.
    container?.scrollTo({ top: container.scrollTop, behavior: 'instant' })
    const resume = () => {
      pauses.current -= 1
      if (container && isAtBottom.current && pauses.current === 0) scrollToEnd(container, 'auto')
    }
    return () => void setTimeout(resume, menuSwitchMs)
  }, [isAtBottom])

  useEffect(() => {
    const container = scrollRef.current
    const bottom = bottomRef.current
    if (!container || !bottom) return
    let hideDateTimer: ReturnType<typeof setTimeout> | undefined
    const onScroll = () => {
      // New messages push the end out of view too: only scrolling up leaves it.
      const isScrollingUp = container.scrollTop < anchor.current.scrollTop
      if (isScrollingUp) isAtBottom.current = isVisible(bottom, container)
      anchor.current = findAnchor(container)
      clearTimeout(hideDateTimer)
      container.toggleAttribute('data-leafing', !isAtBottom.current)
      hideDateTimer = setTimeout(() => container.removeAttribute('data-leafing'), dateHideDelayMs)
    }
    const endObserver = new IntersectionObserver(
      (entries) => {
        if (entries.at(-1)?.isIntersecting) isAtBottom.current = true
      },
      { root: container },
    )
    const resizeObserver = new ResizeObserver(() => {
      if (isAtBottom.current) scrollToEnd(container, 'instant')
      else restoreAnchor(container, anchor.current)
      anchor.current = findAnchor(container)
    })
    endObserver.observe(bottom)
    resizeObserver.observe(container)
    container.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      clearTimeout(hideDateTimer)
      endObserver.disconnect()
      resizeObserver.disconnect()
      container.removeEventListener('scroll', onScroll)
    }
  }, [isAtBottom])

  const isOwnItem = useEffectEvent(isOwn)
  useLayoutEffect(() => {
    const before = previous.current
    previous.current = items
    const container = scrollRef.current
    const last = items?.at(-1)
    if (!container || !last) return
    if (!before) {
      isAtBottom.current = true
      scrollToEnd(container, 'instant')
    } else {
      restoreAnchor(container, anchor.current)
      const isNew = !before.some(({ id }) => id === last.id)
      if (isNew && isOwnItem(last)) isAtBottom.current = true
      if (isAtBottom.current && pauses.current === 0) scrollToEnd(container, 'auto')
    }
    anchor.current = findAnchor(container)
  }, [items, isAtBottom])

  return { scrollRef, bottomRef, pauseAutoScroll }
}

/** The scroll anchor: the scroll position and the first visible messages with their offsets. */
interface ScrollAnchor {
  scrollTop: number
  visible: { message: HTMLElement; offset: number }[]
}

function findAnchor(container: HTMLElement): ScrollAnchor {
  const scrollTop = container.scrollTop
  const messages = container.getElementsByTagName('article')
  let first = 0
  for (let end = messages.length; first < end; ) {
    const middle = (first + end) >> 1
    const { offsetTop = 0, offsetHeight = 0 } = messages[middle] ?? {}
    if (offsetTop + offsetHeight > scrollTop) end = middle
    else first = middle + 1
  }
  // Two of them, since the first one may be deleted.
  const visible = [messages[first], messages[first + 1]].flatMap((message) =>
    message ? { message, offset: message.offsetTop } : [],
  )
  return { scrollTop, visible }
}

/** Scroll anchoring: keeps the visible messages in place when older ones are added or removed above them. */
function restoreAnchor(container: HTMLElement, { scrollTop, visible }: ScrollAnchor): void {
  const anchorItem = visible.find(({ message }) => message.isConnected)
  const shift = anchorItem ? anchorItem.message.offsetTop - anchorItem.offset : 0
  if (shift !== 0) container.scrollTo({ top: scrollTop + shift, behavior: 'instant' })
}

function scrollToEnd(container: HTMLElement, behavior: ScrollBehavior): void {
  container.scrollTo({ top: container.scrollHeight - container.clientHeight, behavior })
}

function isVisible(bottom: HTMLElement, container: HTMLElement): boolean {
  // Positions are fractional on scaled screens.
  return bottom.getBoundingClientRect().top <= container.getBoundingClientRect().bottom + 1
}
