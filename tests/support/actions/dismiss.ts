import type { Locator } from 'playwright-core'

/** Closes a dialog or menu with Escape, once it has the focus. */
export async function dismiss(panel: Locator): Promise<void> {
  const page = panel.page()
  await panel.and(page.locator(':focus-within')).waitFor()
  await page.keyboard.press('Escape')
  await panel.waitFor({ state: 'detached' })
}
