import type { Page } from 'playwright-core'

/** The browser of the journeys has all its tabs in sight. This tells one of them otherwise, and that it is seen again. */
export async function setInSight(page: Page, isSeen: boolean): Promise<void> {
  await page.evaluate(
    (visibilityState) => {
      Object.defineProperty(document, 'visibilityState', {
        configurable: true,
        value: visibilityState,
      })
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
    },
    isSeen ? 'visible' : 'hidden',
  )
}
