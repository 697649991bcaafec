/*
 * Clicks a player's button or fills its position slider while a timer in the page keeps sending
 * mouse moves to the picture. Both actions go through one wrapper, which starts the timer, awaits
 * the action and then clears the timer.
 */
import type { Locator, Page } from 'playwright-core'

type Player = Page | Locator

/** Moves the mouse until the action is done: on a slow machine the controls would hide before it. */
async function withControlsVisible(player: Player, action: () => Promise<void>): Promise<void> {
  const picture = player.locator('.player-picture')
  const moving = await picture.evaluate((element) => {
    const move = () => {
      const event = new PointerEvent('pointermove', { bubbles: true, pointerType: 'mouse' })
      element.dispatchEvent(event)
    }
    // Sent at once, because setInterval waits 500 ms before its first call.
    move()
    return Number(setInterval(move, 500))
  })
  await action()
  await picture.page().evaluate((timer) => clearInterval(timer), moving)
}

export const pressControl = (player: Player, name: string | RegExp): Promise<void> =>
  withControlsVisible(player, () => player.getByRole('button', { name }).click())

export const seek = (player: Player, seconds: number): Promise<void> =>
  withControlsVisible(player, () =>
    player.getByRole('slider', { name: 'Позиция воспроизведения' }).fill(String(seconds)),
  )
