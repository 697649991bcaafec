import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'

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

/** The controls of a film that plays go to sleep, on a slow machine before a click has come about. */
export async function pressControl(player: Player, name: string | RegExp): Promise<void> {
  const press = async () => {
    await wakeControls(player)
    await player.getByRole('button', { name }).click({ timeout: 3000 })
  }
  await expect
    .poll(() => press().then(() => 'pressed', String), { timeout: 30_000 })
    .toBe('pressed')
}
