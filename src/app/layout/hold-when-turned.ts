import { whileUntouched } from './hold-place'

/** A point of the page: how far down an element it lies, and how far down the window, both as shares of the height. */
interface Mark {
  element: Element
  share: number
  height: number
}

/** So long, in milliseconds, a page that was scrolled has to rest before it is looked at: until then it has enough to do. */
const restMs = 100
/** A turned page that hasn't moved for so many frames rests. */
const restingFrames = 10
/** The gap between two rows of a list is lower than that. */
const widestGap = 40
/** A scroll bar that comes or goes turns nothing. */
const widestScrollBar = 20

/** What pages are laid out in. On an iPhone `innerWidth` also changes when two fingers enlarge the page. */
const pageWidth = () => document.documentElement.clientWidth

/**
 * A page that gets another width is laid out anew, and browsers leave it scrolled as far as before: in a list that is
 * somewhere else. So what has been read stays where it is read, and a phone that is turned there and back shows the same
 * as before. Returns what ends it.
 */
export function holdWhenTurned(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  let marks: Mark[] = []
  let width = pageWidth()
  let held: AbortController | undefined
  let nextLook: number | undefined

  const isTurned = () => Math.abs(pageWidth() - width) > widestScrollBar

  function look(): void {
    clearTimeout(nextLook)
    nextLook = undefined
    if (!isCovered()) marks = marksOfReading()
  }
  function follow(): void {
    // What moves while it is held has been moved by the turn: the viewer still reads the same.
    if (isTurned() || held?.signal.aborted === false) return
    clearTimeout(nextLook)
    nextLook = window.setTimeout(look, restMs)
  }
  function turn(): void {
    if (!isTurned() || isCovered()) return
    width = pageWidth()
    held?.abort()
    // Nobody has read yet where a page still moves: it stops at what is there now.
    if (nextLook !== undefined) look()
    held = hold(marks)
  }
  addEventListener('scroll', follow, { signal, passive: true })
  addEventListener('resize', turn, { signal })
  // A page that was covered when the phone was turned.
  document.addEventListener('fullscreenchange', turn, { signal })
  // A link to a part of the page, or a page loaded anew, has been scrolled before this.
  follow()
  return () => {
    clearTimeout(nextLook)
    held?.abort()
    listening.abort()
  }
}

/** A film that fills the screen lies over the page, and isn't where the page had it. */
const isCovered = () =>
  Boolean(document.fullscreenElement ?? document.querySelector('dialog:modal'))

/**
 * What stands in the middle of the window, or higher up where a page has hardly been scrolled, with all that it lies in:
 * one that is drawn anew leaves the next to go by.
 */
function marksOfReading(): Mark[] {
  const middle = Math.min(scrollY, innerHeight / 2)
  const found = marksAt(middle)
  const isGap = found[0] && found[0].element.clientHeight > innerHeight
  return isGap ? marksAt(middle + widestGap) : found
}

function marksAt(y: number): Mark[] {
  // Not in the very middle: that is the gap between two columns.
  return document.elementsFromPoint(innerWidth * 0.3, y).map((element) => {
    const { top, height } = element.getBoundingClientRect()
    return { element, share: (y - top) / height, height: y / innerHeight }
  })
}

const scrolls = (element: Element | undefined) =>
  element !== undefined && ['auto', 'scroll'].includes(getComputedStyle(element).overflowY)

/** Until the page rests or the viewer moves it. A film that is being watched is in sight all the same. */
function hold(marks: readonly Mark[]): AbortController {
  const held = whileUntouched()
  // What sticks to the window doesn't move with the page, nor does a message with the chat that it stands in.
  const loose = marks.findLastIndex(
    ({ element }, index) =>
      ['fixed', 'sticky'].includes(getComputedStyle(element).position) ||
      scrolls(marks[index + 1]?.element),
  )
  const moving = marks.slice(loose + 1)
  let stillFrames = 0

  function keep(): void {
    const mark = moving.find(({ element }) => element.getClientRects().length > 0)
    if (!mark || stillFrames > restingFrames) held.abort()
    if (!mark || held.signal.aborted) return
    const before = scrollY
    const { top, height } = mark.element.getBoundingClientRect()
    const distance = top + height * mark.share - innerHeight * mark.height
    scrollBy({ top: distance, behavior: 'instant' })
    document.querySelector('[data-watched]')?.scrollIntoView({ block: 'nearest' })
    stillFrames = Math.abs(scrollY - before) < 1 ? stillFrames + 1 : 0
    requestAnimationFrame(keep)
  }
  keep()
  return held
}
