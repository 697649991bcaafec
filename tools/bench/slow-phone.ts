import type { Page } from 'playwright-core'
import { signInto } from '../../tests/sign-into'
import { longestTask, measureSite, open, phone, slowDown, type Visit } from '../built-site'

const slowPhone = { processor: 4, latency: 150, bitsPerSecond: 1_600_000 }
const farAway = { latency: 100 }
/** How long a finger rests on what it taps. */
const tapTime = 80
const rounds = 5

const pages = {
  home: '/',
  title: '/anime/101',
  list: '/top',
  feed: '/feed',
  messages: '/messages',
}
const readers: Readonly<Record<string, string>> = { feed: 'mika', messages: 'mika' }

/** How soon a page can be read and used on a cheap phone far away, and how soon the next one follows. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, path] of Object.entries(pages)) {
      rows.push(...(await measureLoading(visit, name, path)))
    }
    const taps = [
      ['a card to the title', 'main article .card-link', 'main h1', 300],
      ['«Все» to the list', 'main a[href="/top"]', 'main .grid-cards article', 300],
      ['«Смотреть» to the first frame', '.hero a[href^="/anime/"]', 'video', 800],
    ] as const
    for (const [figure, link, content, budget] of taps) {
      const times = await repeat(() => visit(phone, (page) => tapThrough(page, link, content)))
      rows.push({
        figure: `${farAway.latency} ms away: from ${figure}`,
        value: median(times),
        unit: 'ms',
        budget,
      })
    }
    return rows
  })
}

async function measureLoading(visit: Visit, name: string, path: string) {
  const loads = await repeat(() => visit(phone, (page) => load(page, path, readers[name])))
  const figure = `slow phone, ${name}`
  const middle = (key: keyof (typeof loads)[number]) => median(loads.map((one) => one[key]))
  return [
    { figure: `${figure}: first paint`, value: middle('paint'), unit: 'ms', budget: 1200 },
    { figure: `${figure}: can be used`, value: middle('ready'), unit: 'ms', budget: 3000 },
    { figure: `${figure}: longest task`, value: middle('longest'), unit: 'ms', budget: 200 },
  ]
}

async function load(page: Page, path: string, reader: string | undefined) {
  if (reader) await signInto(page.context(), reader)
  await slowDown(page, slowPhone)
  const longest = await longestTask(page, async () => {
    await open(page, path)
    await page.waitForTimeout(1000)
  })
  const { paint, ready } = await page.evaluate(() => window.seen)
  return { paint, ready, longest }
}

async function tapThrough(page: Page, link: string, content: string): Promise<number> {
  await open(page, '/')
  await page.waitForLoadState('networkidle')
  await slowDown(page, farAway)
  const target = page.locator(link).first()
  await target.scrollIntoViewIfNeeded()
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
  const touch = { x: x + width / 2, y: y + height / 2 }
  const time = page.evaluate(timeFromClick, content)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [touch] })
  await page.waitForTimeout(tapTime)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  return time
}

/** Runs in the page: from the next click until something is there; a film, when it shows its first picture. */
function timeFromClick(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const isThere = (element: Element | null) =>
      element instanceof HTMLVideoElement ? element.readyState >= 2 : element !== null
    const wait = () => {
      const start = performance.now()
      const look = () => {
        if (isThere(document.querySelector(selector))) resolve(performance.now() - start)
        else requestAnimationFrame(look)
      }
      look()
    }
    addEventListener('click', wait, { capture: true, once: true })
  })
}

async function repeat<Result>(take: () => Promise<Result>): Promise<Result[]> {
  const results: Result[] = []
  while (results.length < rounds) results.push(await take())
  return results
}

function median(values: readonly number[]): number {
  const sorted = values.toSorted((one, other) => one - other)
  return Math.round(sorted[Math.floor(sorted.length / 2)] ?? Number.NaN)
}
