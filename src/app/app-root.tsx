import { useEffect } from 'react'
import {
  UNSAFE_createBrowserHistory as createBrowserHistory,
  createPath,
  unstable_HistoryRouter as HistoryRouter,
} from 'react-router'
import { Application } from './application'
import { scrollFocusedIntoView } from './navigation/scroll-focused-into-view'

/** The browser's history, with the place at which the application begins: React reads it later, also if one goes back. */
export function openHistory() {
  // The router gives keys only to entries of its own. By this one the page is found as it was when it is loaded anew.
  const { state } = window.history
  const key = state?.key ?? Math.random().toString(36)
  window.history.replaceState({ ...state, key }, '')
  return { ...createBrowserHistory({ v5Compat: true }) }
}

/** The application in a browser. */
export function AppRoot({ history }: { history: ReturnType<typeof openHistory> }) {
  useEffect(scrollFocusedIntoView, [])
  useEffect(() => {
    // While the server's page is being taken over, the router doesn't hear yet that one goes back.
    if (createPath(history.location) !== createPath(location)) {
      dispatchEvent(new PopStateEvent('popstate'))
    }
  }, [history])
  return (
    // A page that has yet to load shows so at once; the old one doesn't stay in its place.
    <HistoryRouter history={history} useTransitions={false}>
      <Application />
    </HistoryRouter>
  )
}
