import type { Locator, Page } from 'playwright-core'

/** A page with one player, or the player itself. */
type Player = Page | Locator

/** The player's controls may have gone to sleep, and a mouse that rests doesn't wake them. Waits until they stand. */
export async function wakeControls(player: Player): Promise<void> {
  const picture = player.locator('.player-picture')
  for (const x of [40, 60]) await picture.hover({ position: { x, y: 60 } })
  await player
    .locator('.player-bar:not([inert])')
    .evaluate((bar) => Promise.allSettled(bar.getAnimations().map(({ finished }) => finished)))
}

/** Moves the mouse until the click has come about: on a slow machine the controls would go to sleep before it. */
export async function pressControl(player: Player, name: string | RegExp): Promise<void> {
  const picture = player.locator('.player-picture')
  const moving = await picture.evaluate((element) => {
    const move = () => {
      const event = new PointerEvent('pointermove', { bubbles: true, pointerType: 'mouse' })
      element.dispatchEvent(event)
    }
    move()
    return Number(setInterval(move, 500))
  })
  await player.getByRole('button', { name }).click()
  await picture.page().evaluate((timer) => clearInterval(timer), moving)
}
