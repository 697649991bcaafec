import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './journey'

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
