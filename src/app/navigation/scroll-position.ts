/** Something that one reads, or that it stands in. */
interface Mark {
  /** Leads to it, also when the page has been drawn anew and others have come above it. */
  path: string
  /** How far down it one reads, as a share of its height. */
  share: number
}

/** Where one reads. It is found again whatever has come in above, and however wide the page is now. */
export interface ScrollPosition {
  /** The innermost comes first: one that is drawn otherwise now leaves the next to go by. */
  marks: Mark[]
  /** How far down the window they stand, as a share of its height. */
  height: number
  /** How far the page was scrolled: that has to do for as long as none of them is there. */
  scrolled: number
  width: number
  hasFilmInSight: boolean
}

/**
 * What can be read. What stands below a list goes down as the list grows: who stayed with it would have one page after
 * the other loaded.
 */
const readable = 'main :not(main > ul ~ *, main > ul ~ * *)'
/** The gap between two rows of a list is lower than that. */
const widestGap = 40

/** What pages are laid out in. On an iPhone `innerWidth` also changes when two fingers enlarge the page. */
export const pageWidth = () => document.documentElement.clientWidth
export const pageHeight = () => document.documentElement.scrollHeight
/** The picture of a film, or what keeps its place while the player is on its way. */
const film = () => document.querySelector('main .player-picture')

/** What stands in the middle of the window, or higher up where a page has hardly been scrolled. */
export function currentScrollPosition(): ScrollPosition {
  const middle = Math.min(scrollY, innerHeight / 2)
  const reading = readingAt(middle)
  return scrollY > 0 && reading.marks.length === 0 ? readingAt(middle + widestGap) : reading
}

function readingAt(y: number): ScrollPosition {
  return {
    marks: marksAt(y),
    height: y / innerHeight,
    scrolled: scrollY,
    width: pageWidth(),
    hasFilmInSight: isFilmInSight(),
  }
}

function marksAt(y: number): Mark[] {
  // Not in the very middle: that is the gap between two columns.
  const elements = document.elementsFromPoint(innerWidth * 0.3, y)
  // What sticks to the window doesn't move with the page, nor does a message with the chat that it stands in.
  const loose = elements.findLastIndex(
    (element, index) =>
      ['fixed', 'sticky'].includes(getComputedStyle(element).position) ||
      scrolls(elements[index + 1]),
  )
  return elements.slice(loose + 1).flatMap((element) => {
    const { top, height } = element.getBoundingClientRect()
    // What is higher than the window, and no item, may still be growing when it is found again.
    const isKnown = height <= innerHeight || element.hasAttribute('data-item')
    if (!isKnown || !element.matches(readable)) return []
    return { path: pathTo(element), share: (y - top) / height }
  })
}

const scrolls = (element: Element | undefined) =>
  element !== undefined && ['auto', 'scroll'].includes(getComputedStyle(element).overflowY)

/** The items of lists bear names: others come above them. */
function pathTo(element: Element): string {
  const { localName: tag, parentElement: parent } = element
  if (!parent || tag === 'main') return tag
  const name = element.getAttribute('data-item')
  const alike = Array.from(parent.children).filter(({ localName }) => localName === tag)
  const which = name
    ? `[data-item="${CSS.escape(name)}"]`
    : `:nth-of-type(${alike.indexOf(element) + 1})`
  return `${pathTo(parent)} > ${tag}${which}`
}

/** Who sees half of a film that plays watches it. One that stands may be about to be played while all of it is in sight. */
function isFilmInSight(): boolean {
  const picture = film()
  if (!picture) return false
  const { top, bottom } = picture.getBoundingClientRect()
  const middle = (top + bottom) / 2
  const isPlaying = picture.querySelector('video')?.paused === false
  return isPlaying ? middle >= 0 && middle <= innerHeight : top >= 0 && bottom <= innerHeight
}

const theTop: ScrollPosition = {
  marks: [],
  height: 0,
  scrolled: 0,
  width: 0,
  hasFilmInSight: false,
}

/** Scrolls to it as far as the page goes, or to the top where nothing was read. Returns whether it is there. */
export function restoreScrollPosition(reading: ScrollPosition | null): boolean {
  const { marks, height, scrolled, width, hasFilmInSight } = reading ?? theTop
  if (hasFilmInSight && width !== pageWidth()) {
    film()?.scrollIntoView({ block: 'nearest' })
    return true
  }
  const place = placeOf(marks)
  const top = place === undefined ? scrolled : Math.max(0, place - innerHeight * height)
  if (Math.abs(scrollY - top) >= 1) scrollTo({ top, behavior: 'instant' })
  return Math.abs(scrollY - top) < 1 && (place !== undefined || marks.length === 0)
}

/** How far down the page one reads. */
function placeOf(marks: readonly Mark[]): number | undefined {
  for (const { path, share } of marks) {
    const box = document.querySelector(path)?.getBoundingClientRect()
    if (box && box.height > 0) return scrollY + box.top + box.height * share
  }
  return undefined
}
