import type { Locator } from 'playwright-core'

/** Closes a dialog or a menu by Escape: it listens to keys once it has the focus. */
export async function dismiss(panel: Locator): Promise<void> {
  const page = panel.page()
  await panel.and(page.locator(':focus-within')).waitFor()
  await page.keyboard.press('Escape')
  await panel.waitFor({ state: 'detached' })
}
