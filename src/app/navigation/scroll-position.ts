/** An element near the middle of the viewport, by which the position is found again. */
interface ScrollAnchor {
  /** A CSS selector. It still matches after the page has been rendered again with more items above. */
  path: string
  /** The anchored point within the element, as a share of its height. */
  share: number
}

/** A scroll position that doesn't depend on the content above it, nor on the page's width. */
export interface ScrollPosition {
  /** From the innermost element outwards: if one no longer exists, the next one is used. */
  marks: ScrollAnchor[]
  /** The anchored point's distance from the top of the viewport. */
  height: number
  /** `scrollY`, used while none of the anchors exists. */
  scrolled: number
  width: number
  hasFilmInSight: boolean
}

/**
 * Elements that can be anchors. Content below an infinite list can't: it moves down as the list grows, and following it
 * would load page after page.
 */
const anchorable = 'main :not(main > ul ~ *, main > ul ~ * *)'
/** More than the gap between two rows of a list, in pixels. */
const maxRowGap = 40

/** Unlike `innerWidth`, it doesn't change on iPhones when the viewer zooms in. */
export const pageWidth = () => document.documentElement.clientWidth
export const pageHeight = () => document.documentElement.scrollHeight
/** The player's picture, or its placeholder while the player loads. */
const findVideo = () => document.querySelector('main .player-picture')

/** Anchored to the middle of the viewport, or higher up if the page has hardly been scrolled. */
export function currentScrollPosition(): ScrollPosition {
  const middle = Math.min(scrollY, innerHeight / 2)
  return {
    // Without anchors the top of a page stays its top, whatever loads there.
    marks: scrollY > 0 ? anchorsNear(middle) : [],
    height: middle,
    scrolled: scrollY,
    width: pageWidth(),
    hasFilmInSight: isVideoVisible(),
  }
}

function anchorsNear(y: number): ScrollAnchor[] {
  const anchors = anchorsAt(y)
  return anchors.length > 0 ? anchors : anchorsAt(y, maxRowGap)
}

/** Anchors a point to the elements there, or to those `gap` pixels below it. */
function anchorsAt(y: number, gap = 0): ScrollAnchor[] {
  // The horizontal middle could be the gap between two columns.
  const elements = document.elementsFromPoint(innerWidth * 0.3, y + gap)
  // Fixed and sticky elements, and the content of inner scroll containers such as chats, don't move with the page.
  const lastIndependent = elements.findLastIndex(
    (element, index) =>
      ['fixed', 'sticky'].includes(getComputedStyle(element).position) ||
      isScrollContainer(elements[index + 1]),
  )
  return elements.slice(lastIndependent + 1).flatMap((element) => {
    const { top, height } = element.getBoundingClientRect()
    // Taller elements are mostly containers, whose height may differ while their content loads.
    const hasStableHeight = height <= innerHeight || element.hasAttribute('data-item')
    if (!hasStableHeight || !element.matches(anchorable)) return []
    return { path: selectorFor(element), share: (y - top) / height }
  })
}

const isScrollContainer = (element: Element | undefined) =>
  element !== undefined && ['auto', 'scroll'].includes(getComputedStyle(element).overflowY)

/** List items are selected by `data-item`, because new items may appear above them. */
function selectorFor(element: Element): string {
  const { localName: tag, parentElement: parent } = element
  if (!parent || tag === 'main') return tag
  const item = element.getAttribute('data-item')
  const siblings = Array.from(parent.children).filter(({ localName }) => localName === tag)
  const condition = item
    ? `[data-item="${CSS.escape(item)}"]`
    : `:nth-of-type(${siblings.indexOf(element) + 1})`
  return `${selectorFor(parent)} > ${tag}${condition}`
}

/** A playing video counts if at least half of it is visible, a paused one only if it is visible completely. */
function isVideoVisible(): boolean {
  const picture = findVideo()
  if (!picture) return false
  const { top, bottom } = picture.getBoundingClientRect()
  const middle = (top + bottom) / 2
  const isPlaying = picture.querySelector('video')?.paused === false
  return isPlaying ? middle >= 0 && middle <= innerHeight : top >= 0 && bottom <= innerHeight
}

const pageTop: ScrollPosition = {
  marks: [],
  height: 0,
  scrolled: 0,
  width: 0,
  hasFilmInSight: false,
}

/** Scrolls to the position as far as the page is long enough; null is the top. Returns whether it was reached. */
export function restoreScrollPosition(position: ScrollPosition | null): boolean {
  const { marks, height, scrolled, width, hasFilmInSight } = position ?? pageTop
  if (hasFilmInSight && width !== pageWidth()) {
    // On a turned phone, what belongs to the video has to fit below it, such as the chat of a watch room.
    const isTouchScreen = matchMedia('(pointer: coarse)').matches
    findVideo()?.scrollIntoView({ block: isTouchScreen ? 'start' : 'nearest' })
    return true
  }
  const anchorTop = findAnchor(marks)
  // A phone's keyboard may have been open, or the phone may have been turned.
  const offset = Math.min(height, innerHeight / 2)
  const top = anchorTop === undefined ? scrolled : Math.max(0, anchorTop - offset)
  if (Math.abs(scrollY - top) >= 1) scrollTo({ top, behavior: 'instant' })
  return Math.abs(scrollY - top) < 1 && (anchorTop !== undefined || marks.length === 0)
}

/** The anchored point's distance from the top of the page. */
function findAnchor(anchors: readonly ScrollAnchor[]): number | undefined {
  for (const { path, share } of anchors) {
    const box = document.querySelector(path)?.getBoundingClientRect()
    if (box && box.height > 0) return scrollY + box.top + box.height * share
  }
  return undefined
}
