import { useEffect } from 'react'
import {
  UNSAFE_createBrowserHistory as createBrowserHistory,
  createPath,
  unstable_HistoryRouter as HistoryRouter,
} from 'react-router'
import { Application } from './application'
import { scrollFocusedIntoView } from './navigation/scroll-focused-into-view'

/** The browser's history at the URL that the application starts with, even if the viewer goes back during hydration. */
export function openHistory() {
  // The router gives keys only to history entries of its own. Scroll restoration after a reload needs one here too.
  const { state } = window.history
  const key = state?.key ?? Math.random().toString(36)
  window.history.replaceState({ ...state, key }, '')
  return { ...createBrowserHistory({ v5Compat: true }) }
}

export function AppRoot({ history }: { history: ReturnType<typeof openHistory> }) {
  useEffect(scrollFocusedIntoView, [])
  useEffect(() => {
    // The router misses a back navigation during hydration.
    if (createPath(history.location) !== createPath(location)) {
      dispatchEvent(new PopStateEvent('popstate'))
    }
  }, [history])
  return (
    // Without transitions, a page that isn't loaded yet shows its loading screen at once instead of the old page.
    <HistoryRouter history={history} useTransitions={false}>
      <Application />
    </HistoryRouter>
  )
}
