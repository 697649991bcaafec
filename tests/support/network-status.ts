import type { Browser, BrowserContext } from 'playwright-core'

let isLonely: Promise<boolean> | undefined

/** Only the browser can tell: many machines have IP addresses without a network. */
async function countsAsOffline(browser: Browser): Promise<boolean> {
  const page = await browser.newPage()
  const isOnline = await page.evaluate(() => navigator.onLine)
  await page.close()
  return !isOnline
}

/** On a machine without a network the browser would treat every page as offline, even those of the local site. */
export async function emulateOnline(browser: Browser, context: BrowserContext): Promise<void> {
  isLonely ??= countsAsOffline(browser)
  if (!(await isLonely)) return
  await context.addInitScript(() => {
    let isOnline = true
    Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => isOnline })
    for (const change of ['online', 'offline']) {
      addEventListener(change, () => {
        isOnline = change === 'online'
      })
    }
  })
  const setOffline = context.setOffline.bind(context)
  context.setOffline = async (isOffline) => {
    await setOffline(isOffline)
    for (const page of context.pages()) {
      await page.evaluate(
        (change) => dispatchEvent(new Event(change)),
        isOffline ? 'offline' : 'online',
      )
    }
  }
}
