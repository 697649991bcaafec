/** The session storage outlives the document: a page may be loaded anew, also by a phone that has needed its memory. */
const storageKey = 'vantik-place'

interface KeptPlace {
  address: string
  top: number
}

/** Keeps the viewer's place each time that the page goes out of sight: it may be gone without a further word. */
export function keepPlace(): void {
  if (document.visibilityState === 'visible') return
  const place: KeptPlace = { address: location.href, top: scrollY }
  try {
    sessionStorage.setItem(storageKey, JSON.stringify(place))
  } catch {
    // Where nothing can be stored, the page begins at its top.
  }
}

/** Where the viewer was when this page was last left, if they have come back to it or loaded it anew. */
export function placeBefore(): number | undefined {
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  if (load?.type === 'navigate') return undefined
  try {
    const kept = JSON.parse(sessionStorage.getItem(storageKey) ?? 'null') as KeptPlace | null
    return kept?.address === location.href ? kept.top : undefined
  } catch {
    return undefined
  }
}
