import type { Page } from 'playwright-core'

/** Holds back what a pattern names until the returned function is called, however soon that is. */
export async function holdRequests(page: Page, pattern: string | RegExp): Promise<() => void> {
  let letThrough = () => {}
  const released = new Promise<void>((resolve) => {
    letThrough = resolve
  })
  await page.route(pattern, async (route) => {
    await released
    await route.fallback()
  })
  return letThrough
}
