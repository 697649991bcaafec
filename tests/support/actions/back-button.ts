import type { Page } from 'playwright-core'

/** What the Android shell's back button does first; true when something on the page took the key. */
export function pressBackButton(page: Page): Promise<boolean> {
  return page.evaluate(() => {
    const key = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
    return !(document.activeElement ?? document).dispatchEvent(key)
  })
}
