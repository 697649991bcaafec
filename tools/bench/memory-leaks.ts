import type { Page } from 'playwright-core'
import { desktop, measureSite, open } from '../measure-site'

const paths = [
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

/** Whether memory grows with every page that the viewer leaves. */
export function measure() {
  return measureSite((visit) =>
    visit(desktop, async (page) => {
      await open(page, '/')
      // The first round fills caches, the second one lets the JIT compiler finish.
      await visitAllPages(page)
      await visitAllPages(page)
      const before = await measureMemory(page)
      for (let round = 0; round < rounds; round++) await visitAllPages(page)
      const after = await measureMemory(page)
      const figure = `after ${rounds * paths.length} more pages`
      const growth = (from: number, to: number) => Math.round((to / from - 1) * 100)
      return [
        {
          figure: `${figure}: elements and texts, from ${before.nodes} to ${after.nodes}`,
          value: growth(before.nodes, after.nodes),
          unit: '%',
          budget: 10,
        },
        {
          figure: `${figure}: memory, from ${before.megabytes} to ${after.megabytes} MB`,
          value: growth(before.megabytes, after.megabytes),
          unit: '%',
          budget: 10,
        },
      ]
    }),
  )
}

async function visitAllPages(page: Page): Promise<void> {
  for (const path of paths) {
    await page.evaluate((path) => {
      history.pushState(null, '', path)
      dispatchEvent(new PopStateEvent('popstate'))
    }, path)
    await page.getByRole('heading', { level: 1 }).first().waitFor()
    // The player's cached queries keep its page in memory for a while: each round must leave the same ones.
    if (/^\/anime\/\d+$/.test(path)) await page.locator('video').waitFor()
    await page.waitForTimeout(300)
  }
}

async function measureMemory(page: Page) {
  const devtools = await page.context().newCDPSession(page)
  // Objects may only become collectable after an earlier collection.
  for (let pass = 0; pass < 3; pass++) await devtools.send('HeapProfiler.collectGarbage')
  const { nodes } = await devtools.send('Memory.getDOMCounters')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  return { nodes, megabytes: Number((usedSize / 1_000_000).toFixed(1)) }
}
