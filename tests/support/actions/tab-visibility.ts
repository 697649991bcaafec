import type { Page } from 'playwright-core'

/** All tabs of a headless browser count as visible. This hides one of them, or shows it again. */
export async function setTabVisible(page: Page, isSeen: boolean): Promise<void> {
  await page.evaluate((isSeen) => {
    Object.defineProperties(document, {
      hidden: { configurable: true, value: !isSeen },
      visibilityState: { configurable: true, value: isSeen ? 'visible' : 'hidden' },
    })
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
  }, isSeen)
}
