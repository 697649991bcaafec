import {
  createContext,
  type RefObject,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react'

/** The press that closes a message's menu may open another one's; by then it has, in milliseconds. */
const menuChangeMs = 300
/** Whoever stops for this long has found what they leafed for, and reads. */
const leafingRestMs = 1000

/** Lets a chat's messages stand where they are, say under an open menu, until the returned function is called. */
export const PauseAutoScrollContext = createContext<(() => () => void) | null>(null)

interface ChatScroll {
  /** For the container that scrolls. */
  scrollRef: RefObject<HTMLDivElement | null>
  /** For an element without height that closes the container in every state. */
  bottomRef: RefObject<HTMLDivElement | null>
  /** For `PauseAutoScrollContext`. */
  pauseAutoScroll: () => () => void
}

/**
 * Keeps a chat at its newest message for as long as the viewer stays there, and leaves them where they read
 * otherwise; `isAtEnd` tells which. `items` are null while there is no list; `isOwn` knows the viewer's own messages.
 */
export function useChatScroll<Item extends { id: string }>(
  items: readonly Item[] | null,
  isOwn: (item: Item) => boolean,
  isAtEnd?: RefObject<boolean>,
): ChatScroll {
  const scrollRef = useRef<HTMLDivElement>(null)
  const bottomRef = useRef<HTMLDivElement>(null)
  const previous = useRef<readonly Item[]>(null)
  const ownIsAtEnd = useRef(true)
  const isAtBottom = isAtEnd ?? ownIsAtEnd
  const reading = useRef<Reading>({ scrolled: 0, inSight: [] })
  const holds = useRef(0)

  const pauseAutoScroll = useCallback(() => {
    holds.current += 1
    const container = scrollRef.current
    // It may still be on its way to the last message.
    container?.scrollTo({ top: container.scrollTop, behavior: 'instant' })
    const letGo = () => {
      holds.current -= 1
      if (container && isAtBottom.current && holds.current === 0) scrollToEnd(container, 'auto')
    }
    return () => void setTimeout(letGo, menuChangeMs)
  }, [isAtBottom])

  useEffect(() => {
    const container = scrollRef.current
    const bottom = bottomRef.current
    if (!container || !bottom) return
    let rest: ReturnType<typeof setTimeout> | undefined
    const onScroll = () => {
      // The end also goes out of sight when a message arrives; only the way up leaves it.
      const isWayUp = container.scrollTop < reading.current.scrolled
      if (isWayUp) isAtBottom.current = isInSight(bottom, container)
      reading.current = readingIn(container)
      clearTimeout(rest)
      container.toggleAttribute('data-leafing', !isAtBottom.current)
      rest = setTimeout(() => container.removeAttribute('data-leafing'), leafingRestMs)
    }
    const sight = new IntersectionObserver(
      (entries) => {
        if (entries.at(-1)?.isIntersecting) isAtBottom.current = true
      },
      { root: container },
    )
    const size = new ResizeObserver(() => {
      if (isAtBottom.current) scrollToEnd(container, 'instant')
      else keepPlace(container, reading.current)
      reading.current = readingIn(container)
    })
    sight.observe(bottom)
    size.observe(container)
    container.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      clearTimeout(rest)
      sight.disconnect()
      size.disconnect()
      container.removeEventListener('scroll', onScroll)
    }
  }, [isAtBottom])

  const isOwnNow = useEffectEvent(isOwn)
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
      keepPlace(container, reading.current)
      const isNew = !before.some(({ id }) => id === last.id)
      if (isNew && isOwnNow(last)) isAtBottom.current = true
      if (isAtBottom.current && holds.current === 0) scrollToEnd(container, 'auto')
    }
    reading.current = readingIn(container)
  }, [items, isAtBottom])

  return { scrollRef, bottomRef, pauseAutoScroll }
}

/** How far the list is scrolled, and the first messages in sight with their places in the list. */
interface Reading {
  scrolled: number
  inSight: { message: HTMLElement; place: number }[]
}

function readingIn(container: HTMLElement): Reading {
  const scrolled = container.scrollTop
  const messages = container.getElementsByTagName('article')
  let first = 0
  for (let end = messages.length; first < end; ) {
    const middle = (first + end) >> 1
    const { offsetTop = 0, offsetHeight = 0 } = messages[middle] ?? {}
    if (offsetTop + offsetHeight > scrolled) end = middle
    else first = middle + 1
  }
  // The first one may be deleted.
  const inSight = [messages[first], messages[first + 1]].flatMap((message) =>
    message ? { message, place: message.offsetTop } : [],
  )
  return { scrolled, inSight }
}

/** Older messages come in above what the viewer reads, and go again; it stays where it is. */
function keepPlace(container: HTMLElement, { scrolled, inSight }: Reading): void {
  const known = inSight.find(({ message }) => message.isConnected)
  const move = known ? known.message.offsetTop - known.place : 0
  if (move !== 0) container.scrollTo({ top: scrolled + move, behavior: 'instant' })
}

function scrollToEnd(container: HTMLElement, behavior: ScrollBehavior): void {
  container.scrollTo({ top: container.scrollHeight - container.clientHeight, behavior })
}

function isInSight(bottom: HTMLElement, container: HTMLElement): boolean {
  // Places on a scaled screen are no whole pixels.
  return bottom.getBoundingClientRect().top <= container.getBoundingClientRect().bottom + 1
}
