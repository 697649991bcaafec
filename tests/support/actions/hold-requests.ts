import type { Page } from 'playwright-core'

/** Holds matching requests back until the returned function is called, even if that is before they are sent. */
export async function holdRequests(page: Page, pattern: string | RegExp): Promise<() => void> {
  let releaseRequests = () => {}
  const released = new Promise<void>((resolve) => {
    releaseRequests = resolve
  })
  await page.route(pattern, async (route) => {
    await released
    await route.fallback()
  })
  return releaseRequests
}
