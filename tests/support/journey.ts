import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { inject, test } from 'vitest'
import type { RunningSite } from '../../site/http-server'
import { moscowDay } from '../../site/moscow-time'
import { emulateOnline } from './network-status'
import { signInAs } from './sign-in'

type Start = typeof import('../../site/http-server')

/** What a test may take. */
const longestJourneyMs = 120_000

let connection: Promise<Browser> | undefined

/** Complaints of the browser that name no fault. */
const harmless = new RegExp(
  [
    // A live connection that the page gave up at once.
    'WebSocket is closed before the connection is established',
    // A guest's question who the viewer is.
    'status of 401.*/api/v1/users/me$',
    // An episode without measured openings.
    'status of 404.*/zadskip/',
    // The last report of a player that was closed, overtaken by the next player's first.
    'status of 409.*/me/watch-progress$',
    // Chromium had the picture in a larger size from the page before, and draws that one.
    'preloaded using link preload but not used',
  ].join('|'),
)

async function startSite(build: string): Promise<RunningSite> {
  const built = new URL(`../../${build}/site/start.js`, import.meta.url).href
  const { startSite } = (await import(/* @vite-ignore */ built)) as Start
  return startSite(0)
}

interface Journey {
  /** The folder of the build that is served. */
  build: string
  /** A site of the test's own, with fresh state. */
  site: RunningSite
  context: BrowserContext
  page: Page
  /** Messages of the console that this test expects; any other warning or error fails it. */
  expected: RegExp[]
  /** Signs somebody in by name; "new" is a person whom the site hasn't met. */
  signIn: (person: string) => Promise<void>
  /** Opens a browser of its own for somebody else who is signed in. */
  meet: (person: string) => Promise<Page>
  /** Opens an address in the journey's own page, as `openPage` does. */
  open: (path: string) => Promise<void>
}

/** Opens an address and waits until the page answers to keys and clicks. */
export async function openPage(page: Page, path: string): Promise<void> {
  await page.goto(path)
  await page.locator('html[data-ready]').waitFor({ state: 'attached' })
}

/** A browser without a past. Closing it fails if its console complained of anything unexpected. */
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
  // They have been invited to the site's channels today: on a slow machine that dialog would come into the journey.
  await context.addInitScript(() => {
    // Frames have the page's storage, or none.
    if (window !== top || origin === 'null') return
    localStorage['vantik_social_promo_shown_at'] ??= Date.now()
  })
  const complaints: string[] = []
  context.on('console', (message) => {
    const text = `${message.text()} ${message.location().url}`
    if (['error', 'warning'].includes(message.type()) && !harmless.test(text)) {
      complaints.push(text)
    }
  })
  context.on('weberror', (error) => complaints.push(String(error.error())))
  async function close(): Promise<void> {
    // What the pages still asked for belongs to nobody now.
    await Promise.all(context.pages().map((page) => page.close()))
    await context.unrouteAll({ behavior: 'ignoreErrors' })
    await context.close()
    const unexpected = complaints.filter((text) => !expected.some((pattern) => pattern.test(text)))
    if (unexpected.length > 0) throw new Error(`The console complained:\n${unexpected.join('\n')}`)
  }
  return { context, close }
}

export const journey = test.extend<Journey>({
  build: 'dist',
  site: async ({ build }, use) => {
    const site = await startSite(build)
    // With a new day comes its reward, and would lie over what the journey is about.
    if (moscowDay(Date.now() + longestJourneyMs) !== moscowDay(Date.now())) {
      site.world.advance(longestJourneyMs)
    }
    await use(site)
    await site.stop()
  },
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the pattern
  expected: async ({}, use) => use([]),
  context: async ({ site, expected }, use) => {
    const { context, close } = await openBrowser(site, expected)
    await use(context)
    await close()
  },
  page: async ({ context }, use) => use(await context.newPage()),
  signIn: async ({ context }, use) => use((person) => signInAs(context, person)),
  meet: async ({ site, expected }, use) => {
    const met: (() => Promise<void>)[] = []
    await use(async (person) => {
      const { context, close } = await openBrowser(site, expected)
      met.push(close)
      await signInAs(context, person)
      return context.newPage()
    })
    for (const close of met) await close()
  },
  open: async ({ page }, use) => use((path) => openPage(page, path)),
})

/** On the development build, whose React tells where the browser draws something else than the server. */
export const developmentJourney = journey.extend({ build: 'dist/development' })
