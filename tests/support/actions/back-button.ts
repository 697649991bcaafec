import type { Page } from 'playwright-core'

/** What the Android shell's back button does first. Returns whether the page handled the key. */
export function pressBackButton(page: Page): Promise<boolean> {
  return page.evaluate(() => {
    const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
    return !(document.activeElement ?? document).dispatchEvent(key)
  })
}
