/*
 * Runs the same measurements for a small and a large account and derives the large one's budget
 * from the small one's result. `library` and `feed` each prepare their page, take figures of their
 * own and then share `measureList`, which ends by navigating away and back. They return records
 * keyed by figure name, and `measure` turns each key into one row. Both slow the processor only
 * after their page has loaded, so the later interactions are measured under load but the
 * preparation isn't.
 */
import type { Page } from 'playwright-core'
import { signInAs } from '../../tests/support/sign-in'
import { longestTask, measureSite, median, open, phone, repeat, throttle } from '../measure-site'

/** 128 titles and 31 posts, or 5000 titles, 48 lists and 500 posts. */
const [smallAccount, largeAccount] = ['mika', 'starozhil']

/** Times are in milliseconds. */
type Figures = Record<string, number>

/** Compares an account with twelve years of data to a small one: it may be at most twice as slow. */
export function measure() {
  return measureSite(async (visit) => {
    const rows = []
    for (const [place, measurePage] of Object.entries({ library, feed })) {
      const measureAs = (user: string) =>
        visit(phone, async (page) => {
          // The session belongs to the browser context, so it must exist before `measurePage`
          // opens its first page.
          await signInAs(page.context(), user)
          return measurePage(page)
        })
      // Measured alternately, so that other processes on the machine slow both.
      const results = await repeat(
        async () => [await measureAs(smallAccount), await measureAs(largeAccount)] as const,
      )
      for (const figure of Object.keys(results[0]?.[0] ?? {})) {
        // Each result is a pair of small and large, so index 0 or 1 selects the account across all
        // repetitions. With medians of 40 ms and 70 ms, the row reports 70 against a budget of 80.
        const [smallResult, largeResult] = [0, 1].map((account) =>
          median(results.map((result) => result[account]?.[figure] ?? 0)),
        )
        rows.push({
          figure: `after twelve years, ${place}: ${figure}`,
          value: largeResult,
          unit: figure === 'requests' || figure === 'elements' ? '' : 'ms',
          budget: 2 * (smallResult ?? 0),
        })
      }
    }
    return rows
  })
}

async function library(page: Page): Promise<Figures> {
  let requests = 0
  // The listener is attached before the page opens, as it would otherwise miss the first requests.
  page.on('request', (request) => {
    if (request.url().includes('/api/')) requests += 1
  })
  await open(page, '/my-list')
  await page.waitForLoadState('networkidle')
  // Copied before the tap below, whose requests would raise the counter further.
  const initialRequests = requests
  await throttle(page, { cpuSlowdown: 4 })
  const card = page.locator('main .card').first()
  const firstCard = await time(async () => {
    await page.getByRole('link', { name: 'Все тайтлы' }).tap()
    await page.waitForURL(/tab=all/)
    await card.waitFor()
  })
  return {
    requests: initialRequests,
    'first card': firstCard,
    ...(await measureList(page)),
  }
}

async function feed(page: Page): Promise<Figures> {
  await open(page, '/feed')
  await page.locator('.post').first().waitFor()
  // All posts are loaded first, so that typing and scrolling are measured with the account's full
  // feed.
  await page.evaluate(loadAllPosts)
  // Posts above the viewport are removed from the page step by step.
  await page.waitForTimeout(4000)
  await throttle(page, { cpuSlowdown: 4 })
  await page.locator('.composer textarea').tap()
  const key = await longestTask(page, () => page.keyboard.type('Лисий час', { delay: 100 }))
  return { 'longest task for a key': key, ...(await measureList(page)) }
}

/** Scrolls down a list, leaves it, and returns to the item that was in the middle of the screen. */
async function measureList(page: Page): Promise<Figures> {
  await page.waitForLoadState('networkidle')
  const scrolling = await longestTask(page, () => page.evaluate(scrollDown))
  const elements = await page.locator('*').count()
  // Remembered before leaving the list, because the way back counts as finished only when the same
  // item is at the same point of the screen again.
  const middleItem = await page.evaluate(getMiddleItem)
  await page.locator('header .home').tap()
  await page.locator('.hero').waitFor()
  await page.waitForLoadState('networkidle')
  const back = await time(async () => {
    await page.evaluate(() => history.back())
    // Polls every 10 ms, so the time can be too long by about one interval. It waits for the
    // scroll position as well as the content: a list that reappears at its top doesn't end the
    // loop.
    while ((await page.evaluate(getMiddleItem)) !== middleItem) await page.waitForTimeout(10)
  })
  return { elements, 'longest task while scrolling': scrolling, 'back navigation': back }
}

async function time(action: () => Promise<unknown>): Promise<number> {
  const start = performance.now()
  await action()
  return performance.now() - start
}

function getMiddleItem(): string | undefined {
  // The element at this point may be a picture or text inside an item, so `closest` climbs to the
  // item itself. Its text serves as its identity, since the elements are created anew after
  // navigation.
  const item = document.elementFromPoint(100, 420)?.closest('.card, .post')
  return item?.textContent
}

async function loadAllPosts(): Promise<void> {
  for (;;) {
    // Queried anew in each frame; the loop ends when the page no longer shows the button.
    const more = document.querySelector<HTMLElement>('.list-more')
    if (!more) return
    more.click()
    await new Promise(requestAnimationFrame)
  }
}

async function scrollDown(): Promise<void> {
  // At most 150 × 60 = 9000 pixels, one step per frame.
  for (let frame = 0; frame < 150; frame += 1) {
    scrollBy(0, 60)
    await new Promise(requestAnimationFrame)
  }
}
