/*
 * Emulates a phone with a notch and checks that the chat, the swipe page and the message panel
 * keep clear of the unsafe edges. The expected edges are computed from the shared screen and inset
 * sizes.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const screen = { width: 390, height: 844 }
const insets = { top: 47, bottom: 34 }

async function emulatePhone(page: Page): Promise<void> {
  await page.setViewportSize(screen)
  // The insets are set through the Chrome DevTools Protocol, so this needs a Chromium browser.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets })
}

journey('pages respect the safe area of a phone with a notch', async ({ page, open, signIn }) => {
  await signIn('mika')
  await emulatePhone(page)
  // Gives the lower edge of an element in window pixels, or 0 if it isn't visible.
  const endOf = async (selector: string) => {
    const box = await page.locator(selector).boundingBox()
    return box ? Math.round(box.y + box.height) : 0
  }
  await open('/messages/nika')
  await page.getByRole('textbox', { name: 'Сообщение' }).waitFor()
  // 844 - 34 = 810, so the footer ends right above the bottom inset.
  expect(await endOf('.chat-foot')).toBe(screen.height - insets.bottom)
  await open('/swipe')
  await page.locator('.choose').waitFor()
  expect(await endOf('main')).toBe(screen.height - insets.bottom)

  await open('/about')
  await page.getByRole('button', { name: 'Открыть сообщения' }).click()
  const panel = page.locator('.quick')
  await panel.waitFor()
  // The panel animates to its height.
  await expect.poll(async () => (await panel.boundingBox())?.height).toBe(512)
  expect((await panel.boundingBox())?.y).toBeGreaterThan(insets.top)
})
