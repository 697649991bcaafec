import type { Locator } from 'playwright-core'

/** Whether an element's centre is visible: neither scrolled away nor covered. */
export const isOnScreen = (target: Locator) =>
  target.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
