import { StrictMode, startTransition } from 'react'
import { createRoot, hydrateRoot, type Root } from 'react-dom/client'
import { PageEnvironmentContext } from '@/shared/places/episode-environment'
import { queryClient } from '@/shared/session/query-client'
import { isTelegramMiniApp } from '@/shared/session/telegram-mini-app'
import { loadScript } from '@/shared/ui/on-demand/load-script'
import { AppRoot, openHistory } from './app-root'
import {
  type CheckedBootstrap,
  prefillPageCache,
  validatePageBootstrap,
} from './first-page/page-bootstrap'
import { keepTypedSearch } from './frame/typed-search'
import { matchRoute } from './routes/route-table'
import { StartupFailureScreen, TelegramLoadingScreen } from './startup-screens'

/** What a part of the page fails with is an error like any other, for the console and for listeners. */
const rootOptions = { onCaughtError: (error: unknown) => reportError(error) }

/** Shows the application, or says that it couldn't start. It never fails itself. */
export async function startApplication(container: HTMLElement): Promise<void> {
  try {
    const bootstrap = await readPageBootstrap()
    if (isTelegramMiniApp()) {
      startInTelegram(createRoot(container, rootOptions))
      return
    }
    // The server's markup stays on screen until the page can take its place in one go.
    const isPageHere =
      bootstrap !== null && container.firstElementChild !== null && (await loadPage())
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
      keepTypedSearch(container.querySelector<HTMLInputElement>('header input'))
      createRoot(container, rootOptions).render(application(null))
    }
  } catch (error) {
    showFailure(createRoot(container), error)
  }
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

/** Before the page has started, the browser changes the address and leaves the document of the other page. */
function hasGoneBack(): boolean {
  const [loaded] = performance.getEntriesByType('navigation')
  return loaded !== undefined && new URL(loaded.name, location.href).pathname !== location.pathname
}

/** A query asks for something that the server didn't know of, except for the page of a list. */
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
