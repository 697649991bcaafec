import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { measureSite, median, open, phone, repeat, slowDown } from '../measure-site'
import { slowPhone } from './slow-phone'

/** What people come for every day, and the element that only its data brings. */
const things = {
  post: { path: '/feed', content: '.post[role=link]' },
  conversation: { path: '/messages', content: '.dialogue time' },
  'list entry': { path: '/my-list/main?tab=all', content: 'main article .card-link' },
}

/** How soon the viewer's own pages show what is on them, on a cheap phone far away. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [name, { path, content }] of Object.entries(things)) {
      const times = await repeat(() => visit(phone, (page) => timeTo(page, path, content)))
      const paint = median(times.map((one) => one.paint))
      const figure = `slow phone, ${path}`
      rows.push(
        { figure: `${figure}: first paint`, value: paint, unit: 'ms', budget: 1000 },
        {
          figure: `${figure}: first ${name}`,
          value: median(times.map((one) => one.there)),
          unit: 'ms',
          budget: 2800,
        },
      )
    }
    return rows
  })
}

async function timeTo(page: Page, path: string, content: string) {
  await signInAs(page.context(), 'mika')
  await slowDown(page, slowPhone)
  await page.addInitScript(noteFirst, content)
  await open(page, path)
  const there = await page.waitForFunction(() => window.firstThere)
  return {
    paint: await page.evaluate(() => window.seen.paint),
    there: (await there.jsonValue()) ?? Number.NaN,
  }
}

declare global {
  interface Window {
    /** When the awaited element was first on the screen. */
    firstThere?: number
  }
}

function noteFirst(selector: string): void {
  const look = () => {
    // The picture that this frame begins is there with the next one.
    if (document.querySelector(selector)) {
      requestAnimationFrame(() => {
        window.firstThere = performance.now()
      })
    } else requestAnimationFrame(look)
  }
  look()
}
