import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { inject, test } from 'vitest'
import type { RunningSite } from '../../site/http-server'
import { moscowDay } from '../../site/moscow-time'
import { emulateOnline } from './network-status'
import { signInAs } from './sign-in'

type Start = typeof import('../../site/http-server')

/** The timeout of a test. */
const testTimeoutMs = 120_000

let connection: Promise<Browser> | undefined

/** Console messages that don't indicate a bug. */
const harmlessMessages = new RegExp(
  [
    // A realtime connection that the page closed at once.
    'WebSocket is closed before the connection is established',
    // The request for the current user, sent by a guest.
    'status of 401.*/api/v1/users/me$',
    // An episode without measured opening times.
    'status of 404.*/zadskip/',
    // The last progress report of a closed player, overtaken by the first one of the next player.
    'status of 409.*/me/watch-progress$',
    // Chromium had the picture cached in a larger size from the previous page, and uses that one.
    'preloaded using link preload but not used',
  ].join('|'),
)

async function startSite(build: string): Promise<RunningSite> {
  const built = new URL(`../../${build}/site/start.js`, import.meta.url).href
  const { startSite } = (await import(/* @vite-ignore */ built)) as Start
  return startSite(0)
}

interface Journey {
  /** The folder of the build to serve. */
  build: string
  /** A local site with fresh state for each test. */
  site: RunningSite
  context: BrowserContext
  page: Page
  /** Console messages that the test expects; any other warning or error fails it. */
  expectedErrors: RegExp[]
  /** Signs in a user of the local site by name; "new" creates one. */
  signIn: (username: string) => Promise<void>
  /** Opens a separate browser in which another user is signed in. */
  openAs: (username: string) => Promise<Page>
  /** Opens an address in the test's own page, as `openPage` does. */
  open: (path: string) => Promise<void>
}

/** Opens an address and waits until the page is interactive. */
export async function openPage(page: Page, path: string): Promise<void> {
  await page.goto(path)
  await page.locator('html[data-ready]').waitFor({ state: 'attached' })
}

/** Opens a fresh browser context. Closing it fails if the console had unexpected messages. */
async function openBrowser(site: RunningSite, expected: readonly RegExp[]) {
  connection ??= chromium.connect(inject('browser'))
  const browser = await connection
  const context = await browser.newContext({
    baseURL: site.origin,
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    viewport: { width: 1440, height: 900 },
  })
  await emulateOnline(browser, context)
  // The dialog that invites to the site's channels counts as shown today: on a slow machine it would cover the page.
  await context.addInitScript(() => {
    // Frames share the page's storage, or have none.
    if (window !== top || origin === 'null') return
    localStorage['vantik_social_promo_shown_at'] ??= Date.now()
  })
  const messages: string[] = []
  context.on('console', (message) => {
    const text = `${message.text()} ${message.location().url}`
    if (['error', 'warning'].includes(message.type()) && !harmlessMessages.test(text)) {
      messages.push(text)
    }
  })
  context.on('weberror', (error) => messages.push(String(error.error())))
  async function close(): Promise<void> {
    // Requests that are still pending no longer matter.
    await Promise.all(context.pages().map((page) => page.close()))
    await context.unrouteAll({ behavior: 'ignoreErrors' })
    await context.close()
    const unexpected = messages.filter((text) => !expected.some((pattern) => pattern.test(text)))
    if (unexpected.length > 0) throw new Error(`The console complained:\n${unexpected.join('\n')}`)
  }
  return { context, close }
}

export const journey = test.extend<Journey>({
  build: 'dist',
  site: async ({ build }, use) => {
    const site = await startSite(build)
    // A new day brings the daily reward, whose dialog would cover the page.
    if (moscowDay(Date.now() + testTimeoutMs) !== moscowDay(Date.now())) {
      site.world.advance(testTimeoutMs)
    }
    await use(site)
    await site.stop()
  },
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the pattern
  expectedErrors: async ({}, use) => use([]),
  context: async ({ site, expectedErrors }, use) => {
    const { context, close } = await openBrowser(site, expectedErrors)
    await use(context)
    await close()
  },
  page: async ({ context }, use) => use(await context.newPage()),
  signIn: async ({ context }, use) => use((person) => signInAs(context, person)),
  openAs: async ({ site, expectedErrors }, use) => {
    const met: (() => Promise<void>)[] = []
    await use(async (person) => {
      const { context, close } = await openBrowser(site, expectedErrors)
      met.push(close)
      await signInAs(context, person)
      return context.newPage()
    })
    for (const close of met) await close()
  },
  open: async ({ page }, use) => use((path) => openPage(page, path)),
})

/** Uses the development build, in which React reports hydration mismatches. */
export const developmentJourney = journey.extend({ build: 'dist/development' })
