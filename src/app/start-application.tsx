import { StrictMode, startTransition } from 'react'
import { createRoot, hydrateRoot, type Root } from 'react-dom/client'
import { queryClient } from '@/shared/api/queries/query-client'
import { PageEnvironmentContext } from '@/shared/schedule/episode-environment'
import { getAuthSession } from '@/shared/session/auth-session-provider'
import { isTelegramMiniApp } from '@/shared/session/telegram-mini-app'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { AppRoot, openHistory } from './app-root'
import { preserveSearchText } from './header/preserve-search-text'
import { matchRoute } from './routes/route-table'
import {
  type CheckedBootstrap,
  prefillPageCache,
  validatePageBootstrap,
} from './server-rendering/page-bootstrap'
import { preserveFocus } from './server-rendering/preserve-focus'
import { StartupFailureScreen, TelegramLoadingScreen } from './startup-screens'

/** React doesn't report errors that an error boundary has caught. The console and listeners get them all the same. */
const rootOptions = { onCaughtError: (error: unknown) => reportError(error) }

/**
 * Starts the application, or shows that it couldn't start. It never throws.
 *
 * React hydrates the server-rendered page when the page's data (the bootstrap) came with it and its script has loaded.
 * Otherwise it renders the page itself in place of the server's markup, as it always does inside Telegram.
 */
export async function startApplication(container: HTMLElement): Promise<void> {
  try {
    if (isTelegramMiniApp()) container.replaceChildren()
    document.documentElement.removeAttribute('data-telegram-starts')
    const bootstrap = await readPageBootstrap()
    if (isTelegramMiniApp()) {
      startInTelegram(createRoot(container, rootOptions))
      return
    }
    const sessionCheck = bootstrap ? undefined : awaitSessionCheck()
    // The server's markup stays on screen until the page can replace it at once.
    const isPageLoaded = container.firstElementChild !== null && (await loadPage())
    const hydratable = isPageLoaded && bootstrap && matchesUrl(bootstrap) ? bootstrap : null
    if (hydratable) {
      prefillPageCache(queryClient, hydratable)
      await nextTask()
    }
    if (hydratable && !hasNavigatedBack()) {
      // A transition hydrates in small steps, so that taps and scrolling aren't blocked.
      startTransition(() => {
        hydrateRoot(container, application(hydratable), rootOptions)
      })
    } else {
      await sessionCheck
      preserveSearchText(container.querySelector<HTMLInputElement>('header input'))
      preserveFocus(container)
      startTransition(() => createRoot(container, rootOptions).render(application(null)))
    }
  } catch (error) {
    showFailure(createRoot(container), error)
  }
}

/** The response has mostly been preloaded: it only has to be read. */
const sessionCheckTimeoutMs = 50

/** Waits shortly for the preloaded session check, so that the first render already knows the viewer. */
async function awaitSessionCheck(): Promise<void> {
  if (!window.preloadedResponses) return
  const session = getAuthSession(queryClient)
  session.start()
  let unsubscribe = () => {}
  await new Promise<void>((resolve) => {
    unsubscribe = session.subscribe(() => session.getState().status !== 'loading' && resolve())
    setTimeout(resolve, sessionCheckTimeoutMs)
  })
  unsubscribe()
}

/** Yields to the browser between two long tasks. */
const nextTask = () => new Promise<void>((resolve) => setTimeout(resolve))

async function readPageBootstrap(): Promise<CheckedBootstrap | null> {
  const element = document.getElementById('page-bootstrap')
  if (!element) return null
  await nextTask()
  if (hasNavigatedBack()) return null
  const value: unknown = JSON.parse(element.textContent)
  return validatePageBootstrap(value, location.pathname, location.search)
}

/**
 * Whether the viewer has gone back before the application started. The URL is then the previous page's, but the document
 * is still that of the page they left.
 */
function hasNavigatedBack(): boolean {
  const [loaded] = performance.getEntriesByType('navigation')
  return loaded !== undefined && new URL(loaded.name, location.href).pathname !== location.pathname
}

/** The server ignores the query string, except for lists, where it holds the page number. */
function matchesUrl({ kind }: CheckedBootstrap): boolean {
  return location.search === '' || kind === 'discovery'
}

/** False when the page's script fails to load. The page itself then shows the error. */
async function loadPage(): Promise<boolean> {
  try {
    await matchRoute(location.pathname).route.page.load()
    return true
  } catch {
    return false
  }
}

function application(bootstrap: CheckedBootstrap | null) {
  return (
    <StrictMode>
      <PageEnvironmentContext value={bootstrap?.environment ?? null}>
        <AppRoot history={openHistory()} />
      </PageEnvironmentContext>
    </StrictMode>
  )
}

async function startInTelegram(root: Root): Promise<void> {
  root.render(<TelegramLoadingScreen />)
  try {
    const { bootstrapTelegramApp } = await loadScript(() => import('./telegram/telegram-bootstrap'))
    await bootstrapTelegramApp()
    root.render(application(null))
  } catch (error) {
    showFailure(root, error)
  }
}

function showFailure(root: Root, error: unknown): void {
  // Only the name: the message could contain server data.
  console.error('Application bootstrap failed', error instanceof Error ? error.name : typeof error)
  root.render(<StartupFailureScreen />)
}
