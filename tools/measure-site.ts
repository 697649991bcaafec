import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { browserFile } from '../tests/support/browser'

export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
}
export const desktop = { viewport: { width: 1440, height: 900 } }

const rounds = 5

/** Lets somebody who has never been here take a figure. */
export type Visit = <Result>(
  device: BrowserContextOptions,
  take: (page: Page) => Promise<Result>,
) => Promise<Result>

/** Builds the site, serves it over HTTP/2 as a deployment does, and has a browser visit it. */
export async function measureSite<Result>(
  measure: (visit: Visit) => Promise<Result>,
): Promise<Result> {
  const env = {
    ...process.env,
    // The process that runs this module is set to development.
    NODE_ENV: 'production',
    PORT: '0',
    CERTIFICATE: 'tools/localhost.pem',
  }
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

declare global {
  interface Window {
    /** What the page has been seen to do since its first byte, with times in milliseconds. */
    seen: { paint: number; ready: number; largestPicture: number; layoutShift: number }
  }
}

/** Runs in each page before its own scripts. */
export function observe(): void {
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

/** Gives the page a slower processor and line than the machine's own. */
export async function slowDown(
  page: Page,
  { processor = 1, latency = 0, bitsPerSecond = 0 },
): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: processor })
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
  /** The processor time that it took, in microseconds: other programs on the machine don't count. */
  tdur?: number
  args: { name?: string }
}

/** The longest time for which the page can't answer while something is done with it. */
export async function longestTask(page: Page, act: () => Promise<unknown>): Promise<number> {
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel'] })
  await act()
  const trace = JSON.parse(String(await browser?.stopTracing()))
  const events: TraceEvent[] = trace.traceEvents
  const main = new Set(
    events
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(({ pid, tid }) => `${pid} ${tid}`),
  )
  const tasks = events.filter(({ pid, tid }) => main.has(`${pid} ${tid}`))
  return Math.round(Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000)
}

/** Takes a figure several times: the machine does other things too. */
export async function repeat<Result>(take: () => Promise<Result>): Promise<Result[]> {
  const results: Result[] = []
  while (results.length < rounds) results.push(await take())
  return results
}

export function median(values: readonly number[]): number {
  const sorted = values.toSorted((one, other) => one - other)
  return Math.round(sorted[Math.floor(sorted.length / 2)] ?? Number.NaN)
}
