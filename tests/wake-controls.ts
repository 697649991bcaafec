import type { Page } from 'playwright-core'

/** The player's controls may have gone to sleep, and a mouse that rests doesn't wake them. Waits until they stand. */
export async function wakeControls(page: Page): Promise<void> {
  const picture = page.locator('.player-picture')
  for (const x of [40, 60]) await picture.hover({ position: { x, y: 60 } })
  await page
    .locator('.player-bar:not([inert])')
    .evaluate((bar) => Promise.allSettled(bar.getAnimations().map(({ finished }) => finished)))
}
