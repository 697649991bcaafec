import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { inject, test } from 'vitest'
import type { RunningSite } from '../site/start'

type Start = typeof import('../site/start')

let browser: Promise<Browser> | undefined

/** What Chromium says of a live connection that the page gave up at once. */
const harmless = /WebSocket is closed before the connection is established/

async function startSite(): Promise<RunningSite> {
  const built = new URL('../dist/journeys/site/start.js', import.meta.url).href
  const { startSite } = (await import(/* @vite-ignore */ built)) as Start
  return startSite(0)
}

interface Journey {
  /** A site of the test's own, with fresh state. */
  site: RunningSite
  context: BrowserContext
  page: Page
  /** Messages of the console that this test expects; any other warning or error fails it. */
  expected: RegExp[]
  /** Opens an address and waits until the page answers to keys and clicks. */
  open: (path: string) => Promise<void>
}

export const journey = test.extend<Journey>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the pattern
  site: async ({}, use) => {
    const site = await startSite()
    await use(site)
    await site.stop()
  },
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the pattern
  expected: async ({}, use) => use([]),
  context: async ({ site, expected }, use) => {
    browser ??= chromium.connect(inject('browser'))
    const context = await (await browser).newContext({
      baseURL: site.origin,
      locale: 'ru-RU',
      timezoneId: 'Europe/Moscow',
      viewport: { width: 1440, height: 900 },
    })
    const complaints: string[] = []
    context.on('console', (message) => {
      const text = message.text()
      if (['error', 'warning'].includes(message.type()) && !harmless.test(text)) {
        complaints.push(text)
      }
    })
    context.on('weberror', (error) => complaints.push(String(error.error())))
    await use(context)
    await context.close()
    const unexpected = complaints.filter((text) => !expected.some((pattern) => pattern.test(text)))
    if (unexpected.length > 0) throw new Error(`The console complained:\n${unexpected.join('\n')}`)
  },
  page: async ({ context }, use) => use(await context.newPage()),
  open: async ({ page }, use) =>
    use(async (path) => {
      await page.goto(path)
      await page.locator('html[data-ready]').waitFor({ state: 'attached' })
    }),
})
