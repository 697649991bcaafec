import type { Locator, Page } from 'playwright-core'

export type Point = readonly [x: number, y: number]

/** An element's centre, for presses that must not scroll the page as a locator's click does. */
export async function centerOf(target: Locator): Promise<Point> {
  const box = await target.boundingBox()
  if (!box) throw new Error('There is nothing to press')
  return [box.x + box.width / 2, box.y + box.height / 2]
}

/** Touches with the events that a phone sends, and the browser's own reactions to them. */
export async function touchInput(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setTouchEmulationEnabled', { enabled: true })
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', point?: Point, timestamp?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: point ? [{ x: point[0], y: point[1] }] : [],
      ...(timestamp && { timestamp }),
    })

  async function tapAt(point: Point): Promise<void> {
    await send('touchStart', point)
    await send('touchEnd')
  }
  const press = async (target: Locator) => send('touchStart', await centerOf(target))
  return {
    press,
    tapAt,
    tap: async (target: Locator) => tapAt(await centerOf(target)),
    /** A long press that lasts until its result appears. */
    async hold(target: Locator, outcome: Locator): Promise<void> {
      await press(target)
      await outcome.waitFor()
      await send('touchEnd')
    },
    /** Moves the finger without lifting it. */
    async drag([x, y]: Point, [toX, toY]: Point): Promise<void> {
      await send('touchStart', [x, y])
      for (let step = 1; step <= 8; step += 1) {
        await send('touchMove', [x + ((toX - x) * step) / 8, y + ((toY - y) * step) / 8])
      }
    },
    letGo: () => send('touchEnd'),
    /** As if the finger had rested for a second, so that the page doesn't keep scrolling. */
    letGoAtRest: () => send('touchEnd', undefined, Date.now() / 1000 + 1),
    /**
     * Flings the page upwards with momentum. The events carry their times, so the speed is the same on a slow machine.
     */
    async fling(): Promise<void> {
      let time = Date.now() / 1000
      await send('touchStart', [200, 700], time)
      for (let y = 640; y >= 220; y -= 60) {
        time += 0.016
        await send('touchMove', [200, y], time)
      }
      await send('touchEnd', undefined, time + 0.008)
    },
  }
}
