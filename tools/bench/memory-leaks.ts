import type { Page } from 'playwright-core'
import { desktop, measureSite, open } from '../measure-site'

const places = [
  '/trending',
  '/anime/101',
  '/',
  '/top',
  '/new',
  '/anime/102',
  '/new-episodes',
  '/themes',
  '/genre/Action',
  '/years',
  '/streamers',
  '/anime/103',
  '/games',
  '/shop',
  '/feed',
  '/user/mika',
  '/watch',
  '/anime/101/similar',
  '/messages',
  '/about',
]
const rounds = 5

/** Whether a tab that is used for long grows with every page that is left. */
export function measure() {
  return measureSite((visit) =>
    visit(desktop, async (page) => {
      await open(page, '/')
      // Once for what stays, and once for the scripts that only then get their final form.
      await walk(page)
      await walk(page)
      const early = await weigh(page)
      for (let round = 0; round < rounds; round++) await walk(page)
      const late = await weigh(page)
      const figure = `after ${rounds * places.length} more pages`
      const growth = (before: number, after: number) => Math.round((after / before - 1) * 100)
      return [
        {
          figure: `${figure}: elements and texts, from ${early.nodes} to ${late.nodes}`,
          value: growth(early.nodes, late.nodes),
          unit: '%',
          budget: 10,
        },
        {
          figure: `${figure}: memory, from ${early.megabytes} to ${late.megabytes} MB`,
          value: growth(early.megabytes, late.megabytes),
          unit: '%',
          budget: 10,
        },
      ]
    }),
  )
}

async function walk(page: Page): Promise<void> {
  for (const place of places) {
    await page.evaluate((path) => {
      history.pushState(null, '', path)
      dispatchEvent(new PopStateEvent('popstate'))
    }, place)
    await page.getByRole('heading', { level: 1 }).first().waitFor()
    // What a player asks for is kept for a while, and its page with it: each round leaves the same ones.
    if (/^\/anime\/\d+$/.test(place)) await page.locator('video').waitFor()
    await page.waitForTimeout(300)
  }
}

async function weigh(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  // What one collection sets free may hold more.
  for (let pass = 0; pass < 3; pass++) await devtools.send('HeapProfiler.collectGarbage')
  const { nodes } = await devtools.send('Memory.getDOMCounters')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  return { nodes, megabytes: Number((usedSize / 1_000_000).toFixed(1)) }
}
