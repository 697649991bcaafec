import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { gzipSync } from 'node:zlib'
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core'
import { browserFile } from '../../tests/browser'

const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true }
const desktop = { viewport: { width: 1440, height: 900 } }
const slowdown = 4

/** How soon the site can be seen and used, and whether it then stays still and smooth. */
export async function measure() {
  // This module's runner has declared development mode.
  const env = { ...process.env, NODE_ENV: 'production', PORT: '0' }
  execFileSync('npm', ['run', 'build'], { env, stdio: ['ignore', 'ignore', 'inherit'] })
  const site = spawn(process.execPath, ['dist/site/main.js'], {
    env,
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const [greeting] = await once(site.stdout, 'data')
  const [origin] = /http:\S+/.exec(greeting) ?? []
  const browser = await chromium.launch({ executablePath: browserFile() })
  const visit = visitor(browser, origin ?? '')
  try {
    return [
      {
        figure: 'home: script before it can be used',
        value: await visit(desktop, scriptOfHomePage),
        unit: 'kB gzip',
        budget: 170,
      },
      {
        figure: 'home: largest picture on a phone, processor slowed 4 times',
        value: await quietest(() => visit(phone, timeToLargestPicture)),
        unit: 'ms',
      },
      {
        figure: 'home: layout shift of a guest, phone',
        value: await visit(phone, (page) => layoutShift(page, '/')),
        unit: '',
        budget: 0.02,
      },
      {
        figure: 'home: layout shift of a guest, desktop',
        value: await visit(desktop, (page) => layoutShift(page, '/')),
        unit: '',
        budget: 0.02,
      },
      {
        figure: 'list: layout shift of a guest, desktop',
        value: await visit(desktop, (page) => layoutShift(page, '/new')),
        unit: '',
        budget: 0.02,
      },
      {
        figure: 'list of 200 cards: longest task while scrolling, processor slowed 4 times',
        value: await quietest(() => visit(phone, longestTaskOnLongList)),
        unit: 'ms',
        budget: 50,
      },
      {
        figure: 'anime page: script that it adds to the home page',
        value: await visit(desktop, scriptOfAnimePage),
        unit: 'kB gzip',
        budget: 60,
      },
    ]
  } finally {
    await browser.close()
    site.kill()
  }
}

/** Times depend on whatever else the machine does; the least of three is nearest to the page's own. */
async function quietest(take: () => Promise<number>): Promise<number> {
  return Math.min(await take(), await take(), await take())
}

/** Each figure is taken by somebody who has never been here. */
function visitor(browser: Browser, baseURL: string) {
  return async <Result>(
    device: BrowserContextOptions,
    take: (page: Page) => Promise<Result>,
  ): Promise<Result> => {
    const context = await browser.newContext({
      ...device,
      baseURL,
      locale: 'ru-RU',
      timezoneId: 'Europe/Moscow',
    })
    await context.addInitScript(observe)
    const result = await take(await context.newPage())
    await context.close()
    return result
  }
}

declare global {
  interface Window {
    /** What the page has been seen to do since its first byte, with times in milliseconds. */
    seen: { ready: number; largestPicture: number; layoutShift: number }
  }
}

function observe(): void {
  window.seen = { ready: 0, largestPicture: 0, layoutShift: 0 }
  // The invitation to the site's channels would lie over the page after a while.
  localStorage.setItem('vantik_social_promo_shown_at', String(Date.now()))
  new MutationObserver(() => {
    window.seen.ready ||= performance.now()
  }).observe(document, { subtree: true, attributeFilter: ['data-ready'] })
  const each = (type: string, note: (entry: PerformanceEntry) => void) =>
    new PerformanceObserver((list) => list.getEntries().forEach(note)).observe({ type })
  each('largest-contentful-paint', (entry) => {
    const { element } = entry as PerformanceEntry & { element?: Element }
    if (element instanceof HTMLImageElement) window.seen.largestPicture = entry.startTime
  })
  each('layout-shift', (entry) => {
    window.seen.layoutShift += (entry as PerformanceEntry & { value: number }).value
  })
}

async function open(page: Page, path: string): Promise<void> {
  await page.goto(path)
  await page.waitForFunction(() => window.seen.ready > 0)
}

async function slowDown(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
}

/** Every script that a page's document names: all that it needs to answer. Menus, toasts and the like come later. */
async function scriptsOf(page: Page, path: string): Promise<Map<string, number>> {
  const document = await (await page.request.get(path)).text()
  const names = new Set(document.match(/\/assets\/[\w-]+\.js/g))
  const sizes = [...names].map(async (name): Promise<[string, number]> => {
    const file = await page.request.get(name)
    return [name, gzipSync(await file.body(), { level: 9 }).length]
  })
  return new Map(await Promise.all(sizes))
}

const kilobytes = (sizes: Iterable<number>) =>
  Number((Array.from(sizes).reduce((sum, size) => sum + size, 0) / 1000).toFixed(1))

async function scriptOfHomePage(page: Page): Promise<number> {
  return kilobytes((await scriptsOf(page, '/')).values())
}

async function scriptOfAnimePage(page: Page): Promise<number> {
  await open(page, '/')
  const path = await page.getByRole('link', { name: 'Смотреть' }).getAttribute('href')
  const known = await scriptsOf(page, '/')
  const scripts = await scriptsOf(page, path ?? '')
  return kilobytes([...scripts].flatMap(([name, size]) => (known.has(name) ? [] : size)))
}

async function timeToLargestPicture(page: Page): Promise<number> {
  await slowDown(page)
  await open(page, '/')
  await page.waitForTimeout(1000)
  return page.evaluate(() => Math.round(window.seen.largestPicture))
}

/** From the first byte to the end of the page, read without haste. */
async function layoutShift(page: Page, path: string): Promise<number> {
  await open(page, path)
  await page.waitForTimeout(1000)
  await page.evaluate(scrollPast, 'footer')
  return page.evaluate(() => Number(window.seen.layoutShift.toFixed(3)))
}

/** Scrolls down until the last element that the selector finds has come into view. */
function scrollPast(selector: string): Promise<void> {
  return new Promise((resolve) => {
    const step = () => {
      scrollBy(0, 40)
      const last = [...document.querySelectorAll(selector)].at(-1)
      if (last && last.getBoundingClientRect().top < innerHeight) resolve()
      else requestAnimationFrame(step)
    }
    step()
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

/** Follows a list for 200 cards, with all the pages that load on the way. */
async function longestTaskOnLongList(page: Page): Promise<number> {
  await open(page, '/top')
  await page.waitForTimeout(1000)
  await slowDown(page)
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel'] })
  await page.evaluate(scrollPast, 'main li:nth-child(200)')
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
