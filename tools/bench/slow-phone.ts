import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import {
  longestTask,
  measureSite,
  median,
  open,
  phone,
  repeat,
  slowDown,
  type Visit,
} from '../measure-site'

export const slowPhone = { processor: 4, latency: 150, bitsPerSecond: 1_600_000 }

const pages = {
  home: '/',
  title: '/anime/101',
  list: '/top',
  feed: '/feed',
  messages: '/messages',
}
const readers: Readonly<Record<string, string>> = { feed: 'mika', messages: 'mika' }

/** How soon a page can be read and used on a cheap phone far away. */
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
  const loads = await repeat(() => visit(phone, (page) => load(page, path, readers[name])))
  const figure = `slow phone, ${name}`
  const middle = (key: keyof (typeof loads)[number]) => median(loads.map((one) => one[key]))
  return [
    { figure: `${figure}: first paint`, value: middle('paint'), unit: 'ms', budget: 1000 },
    { figure: `${figure}: can be used`, value: middle('ready'), unit: 'ms', budget: 2500 },
    { figure: `${figure}: longest task`, value: middle('longest'), unit: 'ms', budget: 200 },
  ]
}

async function load(page: Page, path: string, reader: string | undefined) {
  if (reader) await signInAs(page.context(), reader)
  await slowDown(page, slowPhone)
  const longest = await longestTask(page, async () => {
    await open(page, path)
    await page.waitForTimeout(1000)
  })
  const { paint, ready } = await page.evaluate(() => window.seen)
  return { paint, ready, longest }
}
