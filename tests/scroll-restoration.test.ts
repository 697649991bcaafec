/*
 * Checks that the content in view stays the same after going back, rotating, resizing and
 * reloading. The helpers identify an item by its text instead of relying on the scroll offset
 * alone, because the layout above it can change in height. Each case scrolls, remembers the item,
 * disturbs the page and polls until the same item is back. Some cases hold requests or control the
 * clock to fix the order of loading and restoring.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

/** The first title or post below the header, and its distance from the top of the window. */
const topItem = (page: Page) =>
  page.evaluate(() => {
    // Items are tried in page order, and the first one whose top lies between 100 pixels and the
    // bottom edge is taken. One that starts higher is skipped even if partly visible.
    for (const item of document.querySelectorAll('main :is(.card, .post)')) {
      const { top } = item.getBoundingClientRect()
      if (top > 100 && top < innerHeight) return { text: item.textContent, top }
    }
    return null
  })

async function visitAndGoBack(page: Page): Promise<void> {
  await expect.poll(() => topItem(page)).not.toBeNull()
  const seen = await topItem(page)
  await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
  await page.locator('.hero').waitFor()
  await page.goBack()
  await expect.poll(async () => (await topItem(page))?.text).toBe(seen?.text)
  // A precision of -1 allows a difference of less than 5 pixels: 340 and 344 match, 340 and 345
  // don't.
  expect((await topItem(page))?.top).toBeCloseTo(seen?.top ?? 0, -1)
}

journey(
  'going back restores the same title and post in very long lists',
  async ({ page, open, signIn }) => {
    await signIn('starozhil')
    await open('/my-list/main?tab=all')
    await page.getByRole('article').first().waitFor()
    await page.evaluate(() => scrollTo(0, 200_000))
    await visitAndGoBack(page)
    // Rendering all of them would take a phone seconds.
    expect(await page.getByRole('article').count()).toBeLessThan(100)
    // Screen readers still announce the position in the full list.
    await page.keyboard.press('End')
    await page.locator('[aria-posinset="5000"][aria-setsize="5000"]').waitFor()

    await open('/feed')
    const posts = page.locator('main.feed > ul > li')
    // Each click adds 30 posts. Waiting for the new length keeps the next click from coming before
    // the previous batch.
    for (const length of [60, 90, 120]) {
      await page.getByRole('button', { name: 'Ещё посты' }).click()
      await expect.poll(() => posts.count()).toBe(length)
    }
    await page.evaluate(() => scrollTo(0, 15_000))
    await visitAndGoBack(page)
  },
)

/** The item in the middle of the window. */
const middleItem = (page: Page) =>
  page.evaluate(() => {
    // Elements come from the topmost down. Those outside a card or post turn into an empty array,
    // which flatMap drops, so the first item left is the one in view. At a width of 390 the point
    // is 117 pixels from the left.
    const [item] = document
      .elementsFromPoint(innerWidth * 0.3, innerHeight / 2)
      .flatMap((element) => element.closest('.card, .post') ?? [])
    return item?.querySelector('h3, .post-body')?.textContent
  })

const portrait = { width: 390, height: 844 }
const landscape = { width: 844, height: 390 }

/**
 * Scrolls and waits for a moment, because the page records the position with a delay. Returns the item in the middle.
 */
async function scrollAndRead(page: Page, position: number): Promise<string> {
  await page.evaluate(async (top) => {
    scrollTo(0, top)
    // The promise passes its resolve function as the frame callback, so this continues in the next
    // frame.
    await new Promise(requestAnimationFrame)
    await new Promise((later) => setTimeout(later, 200))
  }, position)
  await expect.poll(() => middleItem(page)).toBeTruthy()
  return (await middleItem(page)) ?? ''
}

const rotation = 'rotating the phone keeps the same title or post in view'
journey(rotation, async ({ page, open, signIn }) => {
  await page.setViewportSize(portrait)
  await signIn('starozhil')
  // Rotates twice in different ways: first with the list open, then while another page is shown,
  // so that going back has to restore the item in a layout it wasn't saved in. Turning back to
  // portrait must also return to the original offset within 5 pixels.
  async function turnThereAndBack(position: number): Promise<void> {
    const read = await scrollAndRead(page, position)
    await page.setViewportSize(landscape)
    await expect.poll(() => middleItem(page)).toBe(read)
    await page.setViewportSize(portrait)
    await expect.poll(() => page.evaluate(() => scrollY)).toBeCloseTo(position, -1)

    await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
    await page.locator('.hero').waitFor()
    await page.setViewportSize(landscape)
    await page.goBack()
    await expect.poll(() => middleItem(page), { message: 'turned meanwhile' }).toBe(read)
    await page.setViewportSize(portrait)
    await expect.poll(() => page.evaluate(() => scrollY)).toBeCloseTo(position, -1)
  }
  await open('/my-list/main?tab=all')
  await page.getByRole('article').first().waitFor()
  await turnThereAndBack(200_100)
  await open('/feed')
  // Waits for the 21st post, so that the page is long enough to be scrolled to 5000.
  await page.locator('main.feed > ul > li').nth(20).waitFor()
  await turnThereAndBack(5000)

  // Another tab has overwritten the saved position.
  await open('/user/mika')
  await page.locator('main .post').first().waitFor()
  const tab = page.getByRole('button', { name: 'Коллекции' })
  // Places the button 200 pixels below the top of the window. The measured distance equals the
  // scroll offset only while the page is still unscrolled.
  await scrollAndRead(
    page,
    await tab.evaluate((element) => element.getBoundingClientRect().top - 200),
  )
  await tab.click()
  await page.getByRole('article').nth(2).waitFor()
  await turnThereAndBack(await page.evaluate(() => scrollY))
})

journey('resizing the window keeps the same title in view', async ({ page, open }) => {
  await open('/trending')
  const cards = page.getByRole('article')
  await expect.poll(() => cards.count()).toBe(24)
  const read = await scrollAndRead(page, 900)
  for (const [from, to] of [
    [1280, 760],
    [760, 1280],
  ] as const) {
    // Changes the width in 40 steps of 13 pixels, from 1280 to 760 and back, as dragging a window
    // edge would. Small shifts that add up over many layouts would show here.
    for (let step = 1; step <= 40; step += 1) {
      await page.setViewportSize({ width: from + ((to - from) * step) / 40, height: 800 })
    }
    await expect.poll(() => middleItem(page)).toBe(read)
  }
})

const missingTitle =
  'if the remembered title is gone, the page doesn’t override a screen reader’s scrolling'
journey(missingTitle, async ({ page, open, signIn }) => {
  await page.setViewportSize(portrait)
  await signIn('mika')
  await open('/my-list/main?tab=planned')
  await page.getByRole('article').first().waitFor()
  await scrollAndRead(page, 1300)
  const title = await page.evaluate(() =>
    document
      .elementsFromPoint(innerWidth * 0.3, innerHeight / 2)
      .find((element) => element.matches('[data-item]'))
      ?.getAttribute('data-item'),
  )
  // Deletes the entry through the API with the page's own cookies, so the page still remembers a
  // title that the reloaded list no longer has.
  await page.request.delete(`/api/v1/animelist/${title}`)
  await page.clock.install()
  await page.reload()
  await page.getByRole('article').first().waitFor()
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(1000)
  // Moves the page's timers on by a second, so that delayed work of the restoration gets its turn
  // before the scroll.
  await page.clock.runFor(1000)
  const positions = await page.evaluate(async () => {
    scrollBy({ top: 300, behavior: 'instant' })
    const there = scrollY
    // Gives the page five frames in which to pull the position back. Both readings have to be
    // equal.
    for (let frame = 0; frame < 5; frame += 1) await new Promise(requestAnimationFrame)
    return [there, scrollY]
  })
  expect(positions[1]).toBe(positions[0])
})

const reload =
  'reloading the home page keeps the same section in view when the history above is empty'
journey(reload, async ({ page, open, signIn }) => {
  await signIn('starozhil')
  await open('/')
  const history = page.getByRole('heading', { name: 'Продолжить просмотр' })
  await page.locator('[data-item=for-you]').waitFor({ state: 'attached' })
  await history.waitFor({ state: 'detached' })
  const read = await scrollAndRead(page, 1500)
  // Held before the reload, so that the history section stays in its loading state, with its
  // heading present, until the release.
  const releaseRequests = await holdRequests(page, '**/playback-positions/history')
  await page.reload()
  await history.waitFor({ state: 'attached' })
  // By then nothing restores the old position any more.
  await page.evaluate(() => new Promise((later) => setTimeout(later, 2000)))
  // The empty history now disappears from above the visible section. The content would jump by its
  // height if the page didn't make up for it.
  releaseRequests()
  await history.waitFor({ state: 'detached' })
  await expect.poll(() => middleItem(page)).toBe(read)
})

journey(
  'going back to an unscrolled home page shows its top, even if the hero was slow',
  async ({ page, open }) => {
    await open('/about')
    // Keeps the hero loading during the first visit, so the position is saved while the page still
    // shows its placeholder.
    const releaseRequests = await holdRequests(page, '**/anime/trending*')
    await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
    await page.getByRole('status', { name: 'Загрузка главного аниме' }).waitFor()
    // The scroll position is saved shortly after a navigation.
    await page.evaluate(() => new Promise((later) => setTimeout(later, 200)))
    releaseRequests()
    await page.getByRole('link', { name: 'Смотреть', exact: true }).click()
    await page.waitForURL(/\/anime\/\d+/)
    await page.goBack()
    await page.locator('.hero').waitFor()
    expect(await page.evaluate(() => scrollY)).toBe(0)
  },
)
