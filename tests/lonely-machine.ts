/*
 * Lets pages report themselves online on a machine that has internal addresses only, and replaces
 * the context's offline switch so that open pages still notice a simulated outage.
 */
import { networkInterfaces } from 'node:os'
import type { BrowserContext } from 'playwright-core'

/**
 * One address that isn't internal is enough to count as a network.
 */
const hasNetwork = Object.values(networkInterfaces())
  .flat()
  .some((address) => address?.internal === false)

/** On a machine without a network every page would count as offline, also those of its own site. */
export async function connectPages(context: BrowserContext): Promise<void> {
  if (hasNetwork) return
  await context.addInitScript(() => {
    let isOnline = true
    Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => isOnline })
    for (const change of ['online', 'offline']) {
      addEventListener(change, () => {
        isOnline = change === 'online'
      })
    }
  })
  // Bound before the method is replaced, otherwise the replacement would call itself.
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
