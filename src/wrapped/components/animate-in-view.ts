const visibleShare = 0.3

/** Calls back once, when enough of the element is visible. Returns a cleanup function. */
function onFirstVisible(element: Element, onSeen: () => void): () => void {
  const observer = new IntersectionObserver(
    ([entry]) => {
      if (!entry?.isIntersecting) return
      observer.disconnect()
      onSeen()
    },
    // An element higher than the window would never reach the threshold.
    { threshold: Math.min(visibleShare, (visibleShare * innerHeight) / element.clientHeight) },
  )
  observer.observe(element)
  return () => observer.disconnect()
}

/** A ref that sets `data-seen` once the element is visible. */
export function markInView(element: HTMLElement | null) {
  if (!element) return undefined
  return onFirstVisible(element, () => {
    element.dataset['seen'] = ''
  })
}

/** A ref that animates the element when it is first visible. With reduced motion it only fades in. */
export function riseInView(element: HTMLElement | null) {
  if (!element) return undefined
  element.style.opacity = '0'
  return onFirstVisible(element, () => {
    element.style.opacity = ''
    const isMotionReduced = matchMedia('(prefers-reduced-motion: reduce)').matches
    // A spring of stiffness 220 and damping 26.
    const spring = { duration: 350, easing: 'cubic-bezier(0.2, 0, 0.3, 1.05)' }
    element.animate(
      { opacity: [0, 1], ...(!isMotionReduced && { translate: ['0 28px', '0 0'] }) },
      spring,
    )
  })
}
