import { matchRoute } from './route-table'

const reaching = ['pointerover', 'pointerdown', 'focusin']

/**
 * Loads the page behind a link as soon as somebody reaches for it: at the click it is there, and no loading screen
 * comes in between.
 */
export function preloadPages(): () => void {
  const reached = new AbortController()
  const load = ({ target }: Event) => {
    const link = target instanceof Element && target.closest('a')
    if (!link || link.origin !== location.origin) return
    // Without it the click loads the page, and shows if it can't.
    matchRoute(link.pathname)
      .route.page.load()
      .catch(() => {})
  }
  for (const event of reaching) addEventListener(event, load, { signal: reached.signal })
  return () => reached.abort()
}
