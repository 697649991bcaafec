import type { Page } from 'playwright-core'

/** All tabs of a headless browser count as visible. This hides one of them, or shows it again. */
export async function setTabVisible(page: Page, isVisible: boolean): Promise<void> {
  await page.evaluate((isVisible) => {
    Object.defineProperties(document, {
      hidden: { configurable: true, value: !isVisible },
      visibilityState: { configurable: true, value: isVisible ? 'visible' : 'hidden' },
    })
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
  }, isVisible)
}
