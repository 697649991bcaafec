/** Between a toast and an obstacle, in pixels. */
const gap = 12
/** How far each stacked toast sticks out above the one before it, in pixels. */
const stackStep = 14
const pollMs = 250

type Box = Pick<DOMRect, 'top' | 'right' | 'bottom' | 'left'>

/** How far a toast has to move up to cover no obstacle; null when it wouldn't fit below `minTop`. */
export function offsetAbove(toast: Box, obstacles: readonly Box[], minTop: number): number | null {
  const height = toast.bottom - toast.top
  const fromBottom = obstacles
    .filter(({ left, right }) => left < toast.right && right > toast.left)
    .sort((one, other) => other.bottom - one.bottom)
  let { bottom } = toast
  for (const obstacle of fromBottom) {
    const overlaps = obstacle.top < bottom + gap && obstacle.bottom > bottom - height - gap
    if (overlaps) bottom = obstacle.top - gap
  }
  return bottom - height < minTop ? null : toast.bottom - bottom
}

/**
 * Keeps toasts from covering elements with `data-keep-clear` and the focused text field. On a small screen they may
 * cover a marked player or panel, but not the marked controls inside it. Returns a cleanup function.
 */
export function avoidObstacles(container: HTMLElement): () => void {
  let timer: ReturnType<typeof setInterval> | undefined
  const update = () => container.style.setProperty('--toast-rise', `${offsetOf(container)}px`)
  // Scrolling, player overlays and panels move the obstacles, with no event in common.
  const observer = new MutationObserver(() => {
    clearInterval(timer)
    if (!container.querySelector('li')) return
    update()
    timer = setInterval(update, pollMs)
  })
  observer.observe(container, { childList: true, subtree: true })
  return () => {
    observer.disconnect()
    clearInterval(timer)
  }
}

function offsetOf(container: HTMLElement): number {
  const list = container.querySelector('ol')
  const front = list?.querySelector<HTMLElement>('[data-front="true"]')
  if (!list || !front) return 0
  const { left, right } = front.getBoundingClientRect()
  // The position without the current offset, which is a translation.
  const bottom = window.innerHeight - Number.parseFloat(getComputedStyle(list).bottom)
  const stacked = Math.min(list.childElementCount - 1, 2)
  const top = bottom - front.offsetHeight - stacked * stackStep
  const toast = { top, right, bottom, left }

  const parent = container.parentElement ?? document.body
  const marked = [
    ...parent.querySelectorAll('[data-keep-clear], textarea:focus, input:focus'),
  ].filter((element) => element.getClientRects().length > 0)
  const controls = marked.filter((element) => !element.querySelector('[data-keep-clear]'))
  const boxesOf = (elements: readonly Element[]) =>
    elements.map((element) => element.getBoundingClientRect())
  return (
    offsetAbove(toast, boxesOf(marked), 0) ?? offsetAbove(toast, boxesOf(controls), 0) ?? top - gap
  )
}
