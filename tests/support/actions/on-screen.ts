import type { Locator } from 'playwright-core'

/** Whether the middle of an element is seen: neither scrolled away nor covered. */
export const isOnScreen = (target: Locator) =>
  target.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
