import type { Page } from 'playwright-core'

/** The browser of the journeys has all its tabs in sight. This tells one of them otherwise, and that it is seen again. */
export async function setTabVisible(page: Page, isSeen: boolean): Promise<void> {
  await page.evaluate((isSeen) => {
    Object.defineProperties(document, {
      hidden: { configurable: true, value: !isSeen },
      visibilityState: { configurable: true, value: isSeen ? 'visible' : 'hidden' },
    })
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
  }, isSeen)
}
