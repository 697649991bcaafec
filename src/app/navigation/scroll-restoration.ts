import { getHistoryState, setHistoryState } from '@/shared/ui/history-state'
import {
  currentScrollPosition,
  pageHeight,
  pageWidth,
  restoreScrollPosition,
  type ScrollPosition,
} from './scroll-position'

/** So long, in milliseconds, a page that was scrolled has to rest before it is looked at: until then it has enough to do. */
const restMs = 100
/** So long after it has last changed, a page is brought back no more. */
const settleMs = 500
/** So long a page that doesn't change is waited for when what was read isn't there yet. */
const longestWaitMs = 5000

/**
 * What one reads stays where one reads it. The page of an entry of the browser's history notes down what that is each
 * time that the viewer has scrolled it, and brings it back when the viewer returns, loads it anew, or turns the phone.
 * Returns what ends it.
 */
export function keepScrollPosition(entry: string, isReturn: boolean): () => void {
  const listening = new AbortController()
  const { signal } = listening
  const { documentElement: root } = document
  let width = pageWidth()
  let held: AbortController | undefined
  let nextLook: number | undefined

  /** Whether the viewer moves the page, and not what happens to it. */
  const isMovedByViewer = () => held?.signal.aborted !== false && !isCovered()

  function look(): void {
    clearTimeout(nextLook)
    nextLook = undefined
    if (isMovedByViewer()) setHistoryState(entry, 'page', currentScrollPosition())
  }
  function lookSoon(): void {
    if (!isMovedByViewer()) return
    clearTimeout(nextLook)
    nextLook = window.setTimeout(look, restMs)
  }
  const lookNow = () => nextLook === undefined || look()

  function bringBack(): void {
    // What has scrolled the page last may have been its new width.
    clearTimeout(nextLook)
    nextLook = undefined
    held?.abort()
    const reading = getHistoryState<ScrollPosition>(entry, 'page')
    if (reading !== undefined) held = hold(reading)
  }
  function turn(): void {
    if (pageWidth() === width || isCovered()) return
    width = pageWidth()
    bringBack()
  }

  // Whoever has moved the server's page before its scripts were here reads on there.
  if (root.hasAttribute('data-moved') && scrollY > 0)
    setHistoryState(entry, 'page', currentScrollPosition())
  root.removeAttribute('data-moved')
  if (isReturn) bringBack()
  // A link to a part of the page has scrolled it before this.
  lookSoon()
  addEventListener('scroll', lookSoon, { signal, passive: true })
  // A choice may have put something else in the place of what was read.
  addEventListener('click', lookSoon, { signal })
  // After these the page may be another one.
  for (const act of ['pointerdown', 'keydown', 'popstate', 'visibilitychange']) {
    addEventListener(act, lookNow, { signal, capture: true })
  }
  addEventListener('resize', turn, { signal })
  // A page that was covered when the phone was turned.
  document.addEventListener('fullscreenchange', turn, { signal })
  return () => {
    clearTimeout(nextLook)
    held?.abort()
    listening.abort()
  }
}

/** A film that fills the screen lies over the page, and isn't where the page had it. */
const isCovered = () =>
  Boolean(document.fullscreenElement ?? document.querySelector('dialog:modal'))

/** Scrolls there with each frame, until the page has settled or the viewer moves it. */
function hold(reading: ScrollPosition | null): AbortController {
  const held = new AbortController()
  const { signal } = held
  for (const act of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
    addEventListener(act, () => held.abort(), { signal, capture: true })
  }
  let top = scrollY
  let length = 0
  let changedAt = 0

  function keep(): void {
    if (signal.aborted) return
    const now = performance.now()
    if (pageHeight() !== length) changedAt = now
    length = pageHeight()
    const hasSettled = now > changedAt + settleMs
    // A screen reader, or a search in the page, moves it without a press.
    const isMoved = hasSettled && scrollY !== top
    const isDone =
      isMoved || (restoreScrollPosition(reading) && hasSettled) || now > changedAt + longestWaitMs
    top = scrollY
    if (isDone) held.abort()
    else requestAnimationFrame(keep)
  }
  stopGliding()
  keep()
  return held
}

/**
 * Chromium lets a page glide on as the one before it did under the finger. One that can't be scrolled stops. Where
 * scroll bars take room it would get wider for that, but there nobody pushes pages with a finger.
 */
function stopGliding(): void {
  if (innerWidth !== pageWidth()) return
  const { documentElement: root } = document
  root.toggleAttribute('data-stopped', true)
  requestAnimationFrame(() => requestAnimationFrame(() => root.removeAttribute('data-stopped')))
}
