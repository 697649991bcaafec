import type { Locator, Page } from 'playwright-core'

export type Point = readonly [x: number, y: number]

/** Where a press lands that may not scroll the page, as a locator's own click does. */
export async function centerOf(target: Locator): Promise<Point> {
  const box = await target.boundingBox()
  if (!box) throw new Error('There is nothing to press')
  return [box.x + box.width / 2, box.y + box.height / 2]
}

/** A finger on a page: with the events that a phone sends, and what the browser makes of them. */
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
    /** Rests on something until something else has come of it. */
    async hold(target: Locator, outcome: Locator): Promise<void> {
      await press(target)
      await outcome.waitFor()
      await send('touchEnd')
    },
    /** Goes from one place to another, and stays on the glass. */
    async drag([x, y]: Point, [toX, toY]: Point): Promise<void> {
      await send('touchStart', [x, y])
      for (let step = 1; step <= 8; step += 1) {
        await send('touchMove', [x + ((toX - x) * step) / 8, y + ((toY - y) * step) / 8])
      }
    },
    letGo: () => send('touchEnd'),
    /** As if it had rested for a second: the page that it has pushed doesn't glide on. */
    letGoAtRest: () => send('touchEnd', undefined, Date.now() / 1000 + 1),
    /** Pushes the page up and lets go of it, so that it glides on. As fast on a slow machine: the events tell the time. */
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
