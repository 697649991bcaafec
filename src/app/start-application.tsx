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

/** React keeps to itself what an error boundary has caught. The console and listeners are told of it all the same. */
const rootOptions = { onCaughtError: (error: unknown) => reportError(error) }

/**
 * Shows the application, or says that it couldn't start. It never fails itself.
 *
 * Mostly the server has drawn the page already, and has sent along what it drew it from (the bootstrap). React then
 * takes over the markup as it stands, as soon as the page's script is here. Without a bootstrap for this very address,
 * or without the script, React draws the page itself, in place of the markup. In Telegram it always does.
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
    const viewerIsKnown = bootstrap ? undefined : meetViewer()
    // The server's markup stays on screen until the page can take its place in one go.
    const isPageHere = container.firstElementChild !== null && (await loadPage())
    const drawn = isPageHere && bootstrap && isForThisAddress(bootstrap) ? bootstrap : null
    if (drawn) {
      prefillPageCache(queryClient, drawn)
      await nextTask()
    }
    if (drawn && !hasGoneBack()) {
      // In small steps: taps and scrolling come in between.
      startTransition(() => {
        hydrateRoot(container, application(drawn), rootOptions)
      })
    } else {
      await viewerIsKnown
      preserveSearchText(container.querySelector<HTMLInputElement>('header input'))
      preserveFocus(container)
      startTransition(() => createRoot(container, rootOptions).render(application(null)))
    }
  } catch (error) {
    showFailure(createRoot(container), error)
  }
}

/** How long the answer may take to get from where it waits, in milliseconds. */
const knownAnswerMs = 50

/**
 * The document has asked who looks, and mostly knows before the scripts are here. Then the page is drawn as its viewer
 * sees it from the beginning.
 */
async function meetViewer(): Promise<void> {
  if (!window.firstAnswers) return
  const session = getAuthSession(queryClient)
  session.start()
  let forget = () => {}
  await new Promise<void>((resolve) => {
    forget = session.subscribe(() => session.getState().status !== 'loading' && resolve())
    setTimeout(resolve, knownAnswerMs)
  })
  forget()
}

/** Gives the browser a moment for whatever else waits. */
const nextTask = () => new Promise<void>((resolve) => setTimeout(resolve))

async function readPageBootstrap(): Promise<CheckedBootstrap | null> {
  const element = document.getElementById('page-bootstrap')
  if (!element) return null
  await nextTask()
  if (hasGoneBack()) return null
  const value: unknown = JSON.parse(element.textContent)
  return validatePageBootstrap(value, location.pathname, location.search)
}

/**
 * Whether the viewer has gone back before the application could start. The address is the former page's by then, but
 * the browser has left the document of the page that they wanted to leave.
 */
function hasGoneBack(): boolean {
  const [loaded] = performance.getEntriesByType('navigation')
  return loaded !== undefined && new URL(loaded.name, location.href).pathname !== location.pathname
}

/** The server draws by the path alone. Only lists are drawn with their query, which says which of their pages it is. */
function isForThisAddress({ kind }: CheckedBootstrap): boolean {
  return location.search === '' || kind === 'discovery'
}

/** False when the page's script doesn't come: that is the page's failure, and shown in its place. */
async function loadPage(): Promise<boolean> {
  try {
    await matchRoute(location.pathname).route.page.load()
    return true
  } catch {
    return false
  }
}

function application(drawn: CheckedBootstrap | null) {
  return (
    <StrictMode>
      <PageEnvironmentContext value={drawn?.environment ?? null}>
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
  // The name alone: a message could hold what the server has sent.
  console.error('Application bootstrap failed', error instanceof Error ? error.name : typeof error)
  root.render(<StartupFailureScreen />)
}
