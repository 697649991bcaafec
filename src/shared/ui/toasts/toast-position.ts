/** Between a toast and what it keeps clear of, in pixels. */
const gap = 12
/** By how much each toast behind the first one looks out above it. */
const stackStep = 14
/** How often a toast looks whether the page has moved below it, in milliseconds. */
const lookEveryMs = 250

type Box = Pick<DOMRect, 'top' | 'right' | 'bottom' | 'left'>

/**
 * How far a toast has to rise to lie over none of the obstacles; null when it would end above the ceiling.
 */
export function riseAbove(toast: Box, obstacles: readonly Box[], ceiling: number): number | null {
  const height = toast.bottom - toast.top
  const fromTheFoot = obstacles
    .filter(({ left, right }) => left < toast.right && right > toast.left)
    .sort((one, other) => other.bottom - one.bottom)
  let { bottom } = toast
  for (const obstacle of fromTheFoot) {
    const isInTheWay = obstacle.top < bottom + gap && obstacle.bottom > bottom - height - gap
    if (isInTheWay) bottom = obstacle.top - gap
  }
  return bottom - height < ceiling ? null : toast.bottom - bottom
}

/**
 * Keeps the toasts in their place off whatever carries `data-keep-clear`, and off the field that somebody
 * writes in. Where a screen has no room for that, a player or a panel gives way, but not the marked controls
 * inside it. Returns what ends it.
 */
export function keepToastsClear(place: HTMLElement): () => void {
  let timer: ReturnType<typeof setInterval> | undefined
  const look = () => place.style.setProperty('--toast-rise', `${riseOf(place)}px`)
  // The page scrolls, players show their offers, panels open: nothing tells of all that.
  const follow = new MutationObserver(() => {
    clearInterval(timer)
    if (!place.querySelector('li')) return
    look()
    timer = setInterval(look, lookEveryMs)
  })
  follow.observe(place, { childList: true, subtree: true })
  return () => {
    follow.disconnect()
    clearInterval(timer)
  }
}

function riseOf(place: HTMLElement): number {
  const list = place.querySelector('ol')
  const front = list?.querySelector<HTMLElement>('[data-front="true"]')
  if (!list || !front) return 0
  const { left, right } = front.getBoundingClientRect()
  // Where it would lie without rising: this is the value before the shift.
  const bottom = window.innerHeight - Number.parseFloat(getComputedStyle(list).bottom)
  const behind = Math.min(list.childElementCount - 1, 2)
  const top = bottom - front.offsetHeight - behind * stackStep
  const toast = { top, right, bottom, left }

  const surroundings = place.parentElement ?? document.body
  const marked = [
    ...surroundings.querySelectorAll('[data-keep-clear], textarea:focus, input:focus'),
  ].filter((element) => element.getClientRects().length > 0)
  const controls = marked.filter((element) => !element.querySelector('[data-keep-clear]'))
  const boxesOf = (elements: readonly Element[]) =>
    elements.map((element) => element.getBoundingClientRect())
  return riseAbove(toast, boxesOf(marked), 0) ?? riseAbove(toast, boxesOf(controls), 0) ?? top - gap
}
