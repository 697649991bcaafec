/*
 * Measures the production build of the site in Chromium. `measureSite` builds and starts the site,
 * then hands its callback a `visit` function that opens a fresh profile per call. Each page there
 * collects its timings in `window.metrics`, which `open` relies on to know when a page is ready,
 * so `open` only works on pages from such a visit. `throttle` and `longestTask` act on an open
 * page, and `repeat` with `median` evens out the noise.
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { browserFile } from '../tests/support/browser'

/**
 * With two device pixels per CSS pixel, an image across the full width covers 780 device pixels.
 */
export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
}
export const desktop = { viewport: { width: 1440, height: 900 } }

const rounds = 5

/** Runs a measurement in a new browser profile. */
export type Visit = <Result>(
  device: BrowserContextOptions,
  measure: (page: Page) => Promise<Result>,
) => Promise<Result>

/** Builds the site, serves it over HTTP/2 like a deployment, and opens it in Chromium. */
export async function measureSite<Result>(
  measure: (visit: Visit) => Promise<Result>,
): Promise<Result> {
  const env = {
    ...process.env,
    // This process runs in development mode.
    NODE_ENV: 'production',
    PORT: '0',
    CERTIFICATE: 'tools/localhost.pem',
  }
  // Blocks until the build is done and throws if it fails, so an older build is never measured in
  // its place.
  execFileSync('npm', ['run', 'build'], { env, stdio: ['ignore', 'ignore', 'inherit'] })
  const site = spawn(process.execPath, ['dist/site/main.js'], {
    env,
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  // The first output of the server must contain its https address, which is read up to the next
  // white space.
  const [output] = await once(site.stdout, 'data')
  const [baseURL = ''] = /https:\S+/.exec(output) ?? []
  const browser = await chromium.launch({ executablePath: browserFile() })
  try {
    // The `await` matters: without it `finally` would close the browser and stop the server while
    // the measurement is still running.
    return await measure(async (device, measurePage) => {
      // A new context starts with no cache, cookies or storage, so one visit can't speed up the
      // next. The fixed language and time zone keep the machine's own settings out of the result.
      const context = await browser.newContext({
        ...device,
        baseURL,
        ignoreHTTPSErrors: true,
        locale: 'ru-RU',
        timezoneId: 'Europe/Moscow',
      })
      // Must come before the page navigates. Playwright sends the function to the browser as text,
      // so its body can't use anything else from this module.
      await context.addInitScript(collectMetrics)
      const result = await measurePage(await context.newPage())
      await context.close()
      return result
    })
  } finally {
    await browser.close()
    site.kill()
  }
}

declare global {
  interface Window {
    /** Times are in milliseconds since the start of the navigation. */
    metrics: { firstPaint: number; ready: number; largestImage: number; layoutShift: number }
  }
}

/** Runs in each page before its own scripts. */
export function collectMetrics(): void {
  window.metrics = { firstPaint: 0, ready: 0, largestImage: 0, layoutShift: 0 }
  // Suppresses the invitation to the site's channels.
  localStorage.setItem('vantik_social_promo_shown_at', String(Date.now()))
  // Only a change of the attribute counts, not one already present in the parsed HTML. `||=` keeps
  // the time of the first change.
  new MutationObserver(() => {
    window.metrics.ready ||= performance.now()
  }).observe(document, { subtree: true, attributeFilter: ['data-ready'] })
  const observe = (type: string, record: (entry: PerformanceEntry) => void) =>
    new PerformanceObserver((list) => list.getEntries().forEach(record)).observe({ type })
  observe('paint', ({ name, startTime }) => {
    if (name === 'first-contentful-paint') window.metrics.firstPaint = startTime
  })
  // The browser reports a new entry whenever a larger element appears, so the last image reported
  // wins. Text is skipped, and the value stays 0 if no image is reported.
  observe('largest-contentful-paint', (entry) => {
    const { element } = entry as PerformanceEntry & { element?: Element }
    if (element instanceof HTMLImageElement) window.metrics.largestImage = entry.startTime
  })
  // A plain sum over the page's life, which includes shifts right after input. It can therefore
  // exceed the usual layout shift score.
  observe('layout-shift', (entry) => {
    window.metrics.layoutShift += (entry as PerformanceEntry & { value: number }).value
  })
}

export async function open(page: Page, path: string): Promise<void> {
  await page.goto(path)
  await page.waitForFunction(() => window.metrics.ready > 0)
}

/** Throttles the page's CPU and network. */
export async function throttle(
  page: Page,
  { cpuSlowdown = 1, latency = 0, bitsPerSecond = 0 },
): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown })
  // The protocol counts in bytes: 1,600,000 bits per second become 200,000. A value of -1 turns
  // the limit off, so the default of 0 means full speed.
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: bitsPerSecond ? bitsPerSecond / 8 : -1,
    uploadThroughput: -1,
  })
}

interface TraceEvent {
  name: string
  pid: number
  tid: number
  /** CPU time in microseconds, which doesn't include other processes. */
  tdur?: number
  args: { name?: string }
}

/** The longest main-thread task during an action, in milliseconds. */
export async function longestTask(page: Page, action: () => Promise<unknown>): Promise<number> {
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel'] })
  await action()
  const trace = JSON.parse(String(await browser?.stopTracing()))
  const events: TraceEvent[] = trace.traceEvents
  // Thread names come as events of their own. A thread is identified by process and thread
  // together, because the main threads of several pages' processes may all be in the trace.
  const mainThreads = new Set(
    events
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(({ pid, tid }) => `${pid} ${tid}`),
  )
  const tasks = events.filter(({ pid, tid }) => mainThreads.has(`${pid} ${tid}`))
  // Events without a CPU time count as 0. A longest task of 123,456 microseconds gives 123.
  return Math.round(Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000)
}

/** Repeats a measurement, because other processes on the machine influence it. */
export async function repeat<Result>(measure: () => Promise<Result>): Promise<Result[]> {
  const results: Result[] = []
  // One after the other, since parallel rounds would slow each other down.
  while (results.length < rounds) results.push(await measure())
  return results
}

export function median(values: readonly number[]): number {
  // Sorts a copy by number. For 120, 95, 300, 110 and 101 the middle one is 110; an even count
  // takes the upper of the two middle values, and an empty list gives NaN.
  const sorted = values.toSorted((one, other) => one - other)
  return Math.round(sorted[Math.floor(sorted.length / 2)] ?? Number.NaN)
}
