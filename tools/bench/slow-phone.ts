/*
 * Loads five pages under a slowed processor and network and reports three medians for each.
 * `measure` goes through the pages one by one, `measureLoading` repeats the visits and builds the
 * rows, and `load` performs a single visit. Sign-in and throttling both have to precede the
 * navigation, or the load would be measured as a guest's or at full speed.
 */
import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import {
  longestTask,
  measureSite,
  median,
  open,
  phone,
  repeat,
  throttle,
  type Visit,
} from '../measure-site'

/**
 * The bandwidth equals 200 kB per second, so a file of 100 kB takes at least half a second.
 */
export const slowPhone = { cpuSlowdown: 4, latency: 150, bitsPerSecond: 1_600_000 }

const pages = {
  home: '/',
  title: '/anime/101',
  list: '/top',
  feed: '/feed',
  messages: '/messages',
}
/**
 * Pages without an entry are visited as a guest.
 */
const viewers: Readonly<Record<string, string>> = { feed: 'mika', messages: 'mika' }

/** How soon pages are painted and interactive on a slow phone and network. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, path] of Object.entries(pages)) {
      rows.push(...(await measureLoading(visit, name, path)))
    }
    return rows
  })
}

async function measureLoading(visit: Visit, name: string, path: string) {
  const loads = await repeat(() => visit(phone, (page) => load(page, path, viewers[name])))
  const figure = `slow phone, ${name}`
  // Each figure has its own median, so the three rows may stem from different loads.
  const medianOf = (key: keyof (typeof loads)[number]) => median(loads.map((one) => one[key]))
  return [
    { figure: `${figure}: first paint`, value: medianOf('firstPaint'), unit: 'ms', budget: 1000 },
    { figure: `${figure}: can be used`, value: medianOf('ready'), unit: 'ms', budget: 2500 },
    { figure: `${figure}: longest task`, value: medianOf('longestTask'), unit: 'ms', budget: 200 },
  ]
}

async function load(page: Page, path: string, viewer: string | undefined) {
  if (viewer) await signInAs(page.context(), viewer)
  await throttle(page, slowPhone)
  const longest = await longestTask(page, async () => {
    await open(page, path)
    // The extra second lies inside the measured action, so tasks that follow soon after the page
    // is ready count too.
    await page.waitForTimeout(1000)
  })
  const { firstPaint, ready } = await page.evaluate(() => window.metrics)
  return { firstPaint, ready, longestTask: longest }
}
