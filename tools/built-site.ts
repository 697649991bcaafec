import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { browserFile } from '../tests/browser'

export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
}
export const desktop = { viewport: { width: 1440, height: 900 } }

declare global {
  interface Window {
    /** What the page has been seen to do since its first byte, with times in milliseconds. */
    seen: { paint: number; ready: number; largestPicture: number; layoutShift: number }
  }
}

/** Runs in every page before its own scripts. */
function observe(): void {
  window.seen = { paint: 0, ready: 0, largestPicture: 0, layoutShift: 0 }
  // The invitation to the site's channels would lie over the page after a while.
  localStorage.setItem('vantik_social_promo_shown_at', String(Date.now()))
  new MutationObserver(() => {
    window.seen.ready ||= performance.now()
  }).observe(document, { subtree: true, attributeFilter: ['data-ready'] })
  const each = (type: string, note: (entry: PerformanceEntry) => void) =>
    new PerformanceObserver((list) => list.getEntries().forEach(note)).observe({ type })
  each('paint', ({ name, startTime }) => {
    if (name === 'first-contentful-paint') window.seen.paint = startTime
  })
  each('largest-contentful-paint', (entry) => {
    const { element } = entry as PerformanceEntry & { element?: Element }
    if (element instanceof HTMLImageElement) window.seen.largestPicture = entry.startTime
  })
  each('layout-shift', (entry) => {
    window.seen.layoutShift += (entry as PerformanceEntry & { value: number }).value
  })
}

export async function open(page: Page, path: string): Promise<void> {
  await page.goto(path)
  await page.waitForFunction(() => window.seen.ready > 0)
}

export async function slowDown(page: Page, times: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: times })
}

/** Lets somebody who has never been here take a figure. */
export type Visit = <Result>(
  device: BrowserContextOptions,
  take: (page: Page) => Promise<Result>,
) => Promise<Result>

/** Builds the site, serves it as a deployment does, over HTTP/2, and has a browser visit it. */
export async function measureBuiltSite<Result>(
  measure: (visit: Visit) => Promise<Result>,
): Promise<Result> {
  // Whoever runs this module has declared for development.
  const env = { ...process.env, NODE_ENV: 'production', PORT: '0', CERTIFICATE: 'tools/localhost.pem' }
  execFileSync('npm', ['run', 'build'], { env, stdio: ['ignore', 'ignore', 'inherit'] })
  const site = spawn(process.execPath, ['dist/site/main.js'], {
    env,
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const [greeting] = await once(site.stdout, 'data')
  const [baseURL = ''] = /https:\S+/.exec(greeting) ?? []
  const browser = await chromium.launch({ executablePath: browserFile() })
  try {
    return await measure(async (device, take) => {
      const context = await browser.newContext({
        ...device,
        baseURL,
        ignoreHTTPSErrors: true,
        locale: 'ru-RU',
        timezoneId: 'Europe/Moscow',
      })
      await context.addInitScript(observe)
      const result = await take(await context.newPage())
      await context.close()
      return result
    })
  } finally {
    await browser.close()
    site.kill()
  }
}
