import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { measureSite, median, open, phone, repeat, throttle } from '../measure-site'
import { slowPhone } from './slow-phone'

/** Each page with an element that is rendered once its data has loaded. */
const pages = {
  post: { path: '/feed', content: '.post[role=link]' },
  conversation: { path: '/messages', content: '.dialogue time' },
  'list entry': { path: '/my-list/main?tab=all', content: 'main article .card-link' },
}

/** How soon pages of signed-in viewers show their data, on a slow phone and network. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, { path, content }] of Object.entries(pages)) {
      const times = await repeat(() => visit(phone, (page) => measureLoading(page, path, content)))
      const firstPaint = median(times.map((one) => one.firstPaint))
      const figure = `slow phone, ${path}`
      rows.push(
        { figure: `${figure}: first paint`, value: firstPaint, unit: 'ms', budget: 1000 },
        {
          figure: `${figure}: first ${name}`,
          value: median(times.map((one) => one.contentPaint)),
          unit: 'ms',
          budget: 2800,
        },
      )
    }
    return rows
  })
}

async function measureLoading(page: Page, path: string, content: string) {
  await signInAs(page.context(), 'mika')
  await throttle(page, slowPhone)
  await page.addInitScript(recordContentPaint, content)
  await open(page, path)
  const contentPaint = await page.waitForFunction(() => window.contentPaint)
  return {
    firstPaint: await page.evaluate(() => window.metrics.firstPaint),
    contentPaint: (await contentPaint.jsonValue()) ?? Number.NaN,
  }
}

declare global {
  interface Window {
    /** When the awaited element was first painted. */
    contentPaint?: number
  }
}

function recordContentPaint(selector: string): void {
  const check = () => {
    // The element is painted at the end of this frame.
    if (document.querySelector(selector)) {
      requestAnimationFrame(() => {
        window.contentPaint = performance.now()
      })
    } else requestAnimationFrame(check)
  }
  check()
}
