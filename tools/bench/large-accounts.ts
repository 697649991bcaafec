import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { longestTask, measureSite, median, open, phone, repeat, slowDown } from '../measure-site'

/** 128 titles and 31 posts, or 5000 titles, 48 lists and 500 posts. */
const [newcomer, oldTimer] = ['mika', 'starozhil']

/** Times are in milliseconds. */
type Figures = Record<string, number>

/** Whether the site stays quick for those who have used it for years: at most twice what others wait. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [place, take] of Object.entries({ library, feed })) {
      const look = (person: string) =>
        visit(phone, async (page) => {
          await signInAs(page.context(), person)
          return take(page)
        })
      // One after the other: whatever else the machine does then slows both.
      const pairs = await repeat(async () => [await look(newcomer), await look(oldTimer)] as const)
      for (const figure of Object.keys(pairs[0]?.[0] ?? {})) {
        const [few, many] = [0, 1].map((who) =>
          median(pairs.map((pair) => pair[who]?.[figure] ?? 0)),
        )
        rows.push({
          figure: `after twelve years, ${place}: ${figure}`,
          value: many,
          unit: figure === 'requests' || figure === 'elements' ? '' : 'ms',
          budget: 2 * (few ?? 0),
        })
      }
    }
    return rows
  })
}

async function library(page: Page): Promise<Figures> {
  let requests = 0
  page.on('request', (request) => {
    if (request.url().includes('/api/')) requests += 1
  })
  await open(page, '/my-list')
  await page.waitForLoadState('networkidle')
  const asked = requests
  await slowDown(page, { processor: 4 })
  const card = page.locator('main .card').first()
  const firstCard = await time(async () => {
    await page.getByRole('link', { name: 'Все тайтлы' }).tap()
    await page.waitForURL(/tab=all/)
    await card.waitFor()
  })
  return {
    requests: asked,
    'first card': firstCard,
    ...(await walk(page)),
  }
}

async function feed(page: Page): Promise<Figures> {
  await open(page, '/feed')
  await page.locator('.post').first().waitFor()
  await page.evaluate(readToTheEnd)
  // What has been passed on the way leaves the page little by little.
  await page.waitForTimeout(4000)
  await slowDown(page, { processor: 4 })
  await page.locator('.composer textarea').tap()
  const key = await longestTask(page, () => page.keyboard.type('Лисий час', { delay: 100 }))
  return { 'longest task for a key': key, ...(await walk(page)) }
}

/** Follows a list down, leaves it, and comes back to what stood in the middle of the screen. */
async function walk(page: Page): Promise<Figures> {
  await page.waitForLoadState('networkidle')
  const scrolling = await longestTask(page, () => page.evaluate(scrollDown))
  const elements = await page.locator('*').count()
  const seen = await page.evaluate(inTheMiddle)
  await page.locator('header .home').tap()
  await page.locator('.hero').waitFor()
  await page.waitForLoadState('networkidle')
  const back = await time(async () => {
    await page.evaluate(() => history.back())
    while ((await page.evaluate(inTheMiddle)) !== seen) await page.waitForTimeout(10)
  })
  return { elements, 'longest task while scrolling': scrolling, 'the way back': back }
}

async function time(act: () => Promise<unknown>): Promise<number> {
  const start = performance.now()
  await act()
  return performance.now() - start
}

function inTheMiddle(): string | undefined {
  const item = document.elementFromPoint(100, 420)?.closest('.card, .post')
  return item?.textContent
}

async function readToTheEnd(): Promise<void> {
  for (;;) {
    const more = document.querySelector<HTMLElement>('.list-more')
    if (!more) return
    more.click()
    await new Promise(requestAnimationFrame)
  }
}

async function scrollDown(): Promise<void> {
  for (let frame = 0; frame < 150; frame += 1) {
    scrollBy(0, 60)
    await new Promise(requestAnimationFrame)
  }
}
