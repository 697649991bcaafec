import { getHistoryState, setHistoryState } from '@/shared/ui/history-state'
import {
  currentScrollPosition,
  pageHeight,
  pageWidth,
  restoreScrollPosition,
  type ScrollPosition,
} from './scroll-position'

/** The position is saved once scrolling pauses, which keeps scrolling smooth. */
const saveDelayMs = 100
/** Restoring ends when the page's height hasn't changed for this long. */
const settleMs = 500
/** How long to wait for the saved content when it hasn't rendered yet. */
const maxWaitMs = 5000

/**
 * Scroll restoration for one history entry: saves the scroll position whenever the viewer has scrolled, and restores it
 * on back navigation, after a reload and when the phone is turned. Returns a cleanup function.
 */
export function keepScrollPosition(historyKey: string, isReturn: boolean): () => void {
  const listening = new AbortController()
  const { signal } = listening
  const { documentElement: root } = document
  let width = pageWidth()
  let restoring: AbortController | undefined
  let saveTimer: number | undefined

  const isScrolledByViewer = () => restoring?.signal.aborted !== false && !isCovered()

  function save(): void {
    clearTimeout(saveTimer)
    saveTimer = undefined
    if (isScrolledByViewer()) setHistoryState(historyKey, 'page', currentScrollPosition())
  }
  function saveDebounced(): void {
    if (!isScrolledByViewer()) return
    clearTimeout(saveTimer)
    saveTimer = window.setTimeout(save, saveDelayMs)
  }
  const savePending = () => saveTimer === undefined || save()

  function restore(): void {
    // The latest scroll event may come from the new width, not from the viewer.
    clearTimeout(saveTimer)
    saveTimer = undefined
    restoring?.abort()
    const position = getHistoryState<ScrollPosition>(historyKey, 'page')
    if (position !== undefined) restoring = restoreUntilSettled(position)
  }
  function handleResize(): void {
    if (pageWidth() === width || isCovered()) return
    width = pageWidth()
    restore()
  }

  // The viewer has scrolled the server's markup before hydration.
  if (root.hasAttribute('data-moved') && scrollY > 0)
    setHistoryState(historyKey, 'page', currentScrollPosition())
  root.removeAttribute('data-moved')
  if (isReturn) restore()
  // A link with a hash has already scrolled the page.
  saveDebounced()
  addEventListener('scroll', saveDebounced, { signal, passive: true })
  // A click may have replaced the content at the saved position, for example on a tab.
  addEventListener('click', saveDebounced, { signal })
  // After these another page may be shown.
  for (const type of ['pointerdown', 'keydown', 'popstate', 'visibilitychange']) {
    addEventListener(type, savePending, { signal, capture: true })
  }
  addEventListener('resize', handleResize, { signal })
  // The phone may have been turned while a video was fullscreen.
  document.addEventListener('fullscreenchange', handleResize, { signal })
  return () => {
    clearTimeout(saveTimer)
    restoring?.abort()
    listening.abort()
  }
}

/** While a video is fullscreen, the page's layout says nothing about its scroll position. */
const isCovered = () =>
  Boolean(document.fullscreenElement ?? document.querySelector('dialog:modal'))

/** Scrolls in every frame, because content may still load above, until the page has settled or the viewer scrolls. */
function restoreUntilSettled(position: ScrollPosition | null): AbortController {
  const restoring = new AbortController()
  const { signal } = restoring
  for (const type of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
    addEventListener(type, () => restoring.abort(), { signal, capture: true })
  }
  let top = scrollY
  let height = 0
  let changedAt = 0

  function scrollInFrame(): void {
    if (signal.aborted) return
    const now = performance.now()
    if (pageHeight() !== height) changedAt = now
    height = pageHeight()
    const hasSettled = now > changedAt + settleMs
    // Screen readers and the browser's search scroll the page without an input event.
    const isScrolledAway = hasSettled && scrollY !== top
    const isDone =
      isScrolledAway ||
      (restoreScrollPosition(position) && hasSettled) ||
      now > changedAt + maxWaitMs
    top = scrollY
    if (isDone) restoring.abort()
    else requestAnimationFrame(scrollInFrame)
  }
  stopMomentumScrolling()
  scrollInFrame()
  return restoring
}

/**
 * Chromium continues the previous page's momentum scrolling on the new one, unless that can't be scrolled for a moment.
 * Hiding a classic scroll bar would change the page's width, but devices with one have no momentum scrolling by touch.
 */
function stopMomentumScrolling(): void {
  if (innerWidth !== pageWidth()) return
  const { documentElement: root } = document
  root.toggleAttribute('data-stopped', true)
  requestAnimationFrame(() => requestAnimationFrame(() => root.removeAttribute('data-stopped')))
}
