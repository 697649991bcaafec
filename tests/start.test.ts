/*
 * Checks that the main element at the root address mentions Vantik.
 */
import { expect } from 'vitest'
import { journey } from './journey'

journey('the start page shows the site', async ({ page }) => {
  await page.goto('/')
  expect(await page.locator('main').textContent()).toContain('Vantik')
})
