const share = 0.3

/** Calls back once, when enough of the element is on screen. Returns what stops the watch. */
function onFirstInView(element: Element, onSeen: () => void): () => void {
  const observer = new IntersectionObserver(
    ([entry]) => {
      if (!entry?.isIntersecting) return
      observer.disconnect()
      onSeen()
    },
    // An element higher than the window never shows that share of itself.
    { threshold: Math.min(share, (share * innerHeight) / element.clientHeight) },
  )
  observer.observe(element)
  return () => observer.disconnect()
}

/** As a ref: marks the element for its style once it has been seen. */
export function markInView(element: HTMLElement | null) {
  if (!element) return undefined
  return onFirstInView(element, () => {
    element.dataset['seen'] = ''
  })
}

/** As a ref: the element rises into its place when it is first seen. Without motion it only fades in. */
export function riseInView(element: HTMLElement | null) {
  if (!element) return undefined
  element.style.opacity = '0'
  return onFirstInView(element, () => {
    element.style.opacity = ''
    const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches
    // A spring of stiffness 220 and damping 26.
    const spring = { duration: 350, easing: 'cubic-bezier(0.2, 0, 0.3, 1.05)' }
    element.animate({ opacity: [0, 1], ...(!isStill && { translate: ['0 28px', '0 0'] }) }, spring)
  })
}
