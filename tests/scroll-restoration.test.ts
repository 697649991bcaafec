import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

/** The first title or post below the header, and how far down the window it stands. */
const topItem = (page: Page) =>
  page.evaluate(() => {
    for (const item of document.querySelectorAll('main :is(.card, .post)')) {
      const { top } = item.getBoundingClientRect()
      if (top > 100 && top < innerHeight) return { text: item.textContent, top }
    }
    return null
  })

async function leaveAndComeBack(page: Page): Promise<void> {
  await expect.poll(() => topItem(page)).not.toBeNull()
  const seen = await topItem(page)
  await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
  await page.locator('.hero').waitFor()
  await page.goBack()
  await expect.poll(async () => (await topItem(page))?.text).toBe(seen?.text)
  expect((await topItem(page))?.top).toBeCloseTo(seen?.top ?? 0, -1)
}

journey(
  'who has kept everything for years comes back to the same title and the same post',
  async ({ page, open, signIn }) => {
    await signIn('starozhil')
    await open('/my-list/main?tab=all')
    await page.getByRole('article').first().waitFor()
    await page.evaluate(() => scrollTo(0, 200_000))
    await leaveAndComeBack(page)
    // All of them would take a phone seconds.
    expect(await page.getByRole('article').count()).toBeLessThan(100)
    // Who listens hears all the same where they are in it.
    await page.keyboard.press('End')
    await page.locator('[aria-posinset="5000"][aria-setsize="5000"]').waitFor()

    await open('/feed')
    const posts = page.locator('main.feed > ul > li')
    for (const length of [60, 90, 120]) {
      await page.getByRole('button', { name: 'Ещё посты' }).click()
      await expect.poll(() => posts.count()).toBe(length)
    }
    await page.evaluate(() => scrollTo(0, 15_000))
    await leaveAndComeBack(page)
  },
)

/** What stands where one reads: in the middle of the window. */
const readItem = (page: Page) =>
  page.evaluate(() => {
    const [item] = document
      .elementsFromPoint(innerWidth * 0.3, innerHeight / 2)
      .flatMap((element) => element.closest('.card, .post') ?? [])
    return item?.querySelector('h3, .post-body')?.textContent
  })

const upright = { width: 390, height: 844 }
const sideways = { width: 844, height: 390 }

/** Scrolls, and reads for a moment: only then does the page look. What is asked of it after that is answered later. */
async function readAt(page: Page, place: number): Promise<string> {
  await page.evaluate(async (top) => {
    scrollTo(0, top)
    await new Promise(requestAnimationFrame)
    await new Promise((later) => setTimeout(later, 200))
  }, place)
  await expect.poll(() => readItem(page)).toBeTruthy()
  return (await readItem(page)) ?? ''
}

const turned = 'who turns the phone reads on at the same title and the same post'
journey(turned, async ({ page, open, signIn }) => {
  await page.setViewportSize(upright)
  await signIn('starozhil')
  async function turnThereAndBack(place: number): Promise<void> {
    const read = await readAt(page, place)
    await page.setViewportSize(sideways)
    await expect.poll(() => readItem(page)).toBe(read)
    await page.setViewportSize(upright)
    await expect.poll(() => page.evaluate(() => scrollY)).toBeCloseTo(place, -1)

    await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
    await page.locator('.hero').waitFor()
    await page.setViewportSize(sideways)
    await page.goBack()
    await expect.poll(() => readItem(page), { message: 'turned meanwhile' }).toBe(read)
    await page.setViewportSize(upright)
    await expect.poll(() => page.evaluate(() => scrollY)).toBeCloseTo(place, -1)
  }
  await open('/my-list/main?tab=all')
  await page.getByRole('article').first().waitFor()
  await turnThereAndBack(200_100)
  await open('/feed')
  await page.locator('main.feed > ul > li').nth(20).waitFor()
  await turnThereAndBack(5000)

  // Another tab has taken the place of what was read before.
  await open('/user/mika')
  await page.locator('main .post').first().waitFor()
  const tab = page.getByRole('button', { name: 'Коллекции' })
  await readAt(page, await tab.evaluate((element) => element.getBoundingClientRect().top - 200))
  await tab.click()
  await page.getByRole('article').nth(2).waitFor()
  await turnThereAndBack(await page.evaluate(() => scrollY))
})

journey('who drags the window’s edge reads on at the same title', async ({ page, open }) => {
  await open('/trending')
  const cards = page.getByRole('article')
  await expect.poll(() => cards.count()).toBe(24)
  const read = await readAt(page, 900)
  for (const [from, to] of [
    [1280, 760],
    [760, 1280],
  ] as const) {
    for (let step = 1; step <= 40; step += 1) {
      await page.setViewportSize({ width: from + ((to - from) * step) / 40, height: 800 })
    }
    await expect.poll(() => readItem(page)).toBe(read)
  }
})

const moved =
  'who comes back for a title that has gone is left where a screen reader moves the page'
journey(moved, async ({ page, open, signIn }) => {
  await page.setViewportSize(upright)
  await signIn('mika')
  await open('/my-list/main?tab=planned')
  await page.getByRole('article').first().waitFor()
  await readAt(page, 1300)
  const title = await page.evaluate(() =>
    document
      .elementsFromPoint(innerWidth * 0.3, innerHeight / 2)
      .find((element) => element.matches('[data-item]'))
      ?.getAttribute('data-item'),
  )
  await page.request.delete(`/api/v1/animelist/${title}`)
  await page.clock.install()
  await page.reload()
  await page.getByRole('article').first().waitFor()
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(1000)
  await page.clock.runFor(1000)
  const places = await page.evaluate(async () => {
    scrollBy({ top: 300, behavior: 'instant' })
    const there = scrollY
    for (let frame = 0; frame < 5; frame += 1) await new Promise(requestAnimationFrame)
    return [there, scrollY]
  })
  expect(places[1]).toBe(places[0])
})

const anew =
  'who loads home anew reads on in the same part of it when the history above turns out empty'
journey(anew, async ({ page, open, signIn }) => {
  await signIn('starozhil')
  await open('/')
  const history = page.getByRole('heading', { name: 'Продолжить просмотр' })
  await page.locator('[data-item=for-you]').waitFor({ state: 'attached' })
  await history.waitFor({ state: 'detached' })
  const read = await readAt(page, 1500)
  const letThrough = await holdRequests(page, '**/playback-positions/history')
  await page.reload()
  await history.waitFor({ state: 'attached' })
  // By then nothing brings the page back any more.
  await page.evaluate(() => new Promise((later) => setTimeout(later, 2000)))
  letThrough()
  await history.waitFor({ state: 'detached' })
  await expect.poll(() => readItem(page)).toBe(read)
})

journey('who hasn’t scrolled home comes back to its top', async ({ page, open }) => {
  await open('/about')
  const letThrough = await holdRequests(page, '**/anime/trending*')
  await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
  await page.getByRole('status', { name: 'Загрузка главного аниме' }).waitFor()
  // The page notes down where it is a moment after it has come.
  await page.evaluate(() => new Promise((later) => setTimeout(later, 200)))
  letThrough()
  await page.getByRole('link', { name: 'Смотреть', exact: true }).click()
  await page.waitForURL(/\/anime\/\d+/)
  await page.goBack()
  await page.locator('.hero').waitFor()
  expect(await page.evaluate(() => scrollY)).toBe(0)
})
