/*
 * Follows the theme through the places where it shows: the class of the root element, the favicon
 * and localStorage. The first journey switches it and reloads; the second makes storage hold an
 * unusable value and then refuse writes, and works through the dialog that appears.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const anyPage = '/about'
const toAlternative = { name: 'Альтернативная тема' }
const toDefault = { name: 'Стандартная тема' }

const themeState = (page: Page) =>
  page.evaluate(() => ({
    theme: document.documentElement.className,
    icon: document.getElementById('app-favicon-32')?.getAttribute('href'),
    stored: localStorage.getItem('vantik-theme'),
  }))
const alternative = {
  theme: 'theme-alternative',
  icon: '/favicon-alternative-32x32.png?v=4',
  stored: 'theme-alternative',
}

journey('the selected theme applies before hydration', async ({ page, open }) => {
  await open(anyPage)
  expect(await themeState(page)).toEqual({
    theme: '',
    icon: '/favicon-32x32.png?v=4',
    stored: null,
  })
  await page.getByRole('button', toAlternative).click()
  // The button names the theme it would switch to, so this name means that the switch is done.
  await page.getByRole('button', toDefault).waitFor()
  expect(await themeState(page)).toEqual(alternative)

  await open(anyPage)
  expect(await themeState(page)).toEqual(alternative)

  // The handler neither continues nor fulfils the requests, so external scripts stay pending and
  // can't set the theme.
  await page.route('**/*.js', () => {})
  // The load event would never come while scripts hang, so the test waits only for the response to
  // commit.
  await page.goto('/', { waitUntil: 'commit' })
  await page.locator('#root').waitFor({ state: 'attached' })
  expect(await themeState(page)).toMatchObject({ theme: 'theme-alternative' })
})

journey('a theme that can’t be stored still applies', async ({ page, open }) => {
  await page.addInitScript(() => {
    // This runs at every navigation, hence the check: it fills only an empty entry.
    if (!localStorage.getItem('vantik-theme')) localStorage.setItem('vantik-theme', 'dark')
  })
  await open(anyPage)
  const dialog = page.getByRole('dialog', { name: 'Настройка темы недоступна' })
  const answer = (name: string) => dialog.getByRole('button', { name }).click()
  await dialog.waitFor()
  await page.keyboard.press('Escape')
  await page.mouse.click(5, 5)
  // Neither Escape nor the click outside may have closed the dialog, or this button would be
  // missing.
  await answer('Повторить')
  expect(await dialog.isVisible()).toBe(true)
  await answer('Продолжить без сохранения')
  await dialog.waitFor({ state: 'hidden' })
  await page.getByRole('button', toAlternative).click()
  await page.getByRole('button', toDefault).waitFor()
  // The chosen theme applies to the page, while the stored value stays as it was, so the next load
  // shows the dialog again.
  expect(await themeState(page)).toEqual({ ...alternative, stored: 'dark' })

  await open(anyPage)
  await answer('Сбросить настройку темы')
  await dialog.waitFor({ state: 'hidden' })
  expect(await themeState(page)).toMatchObject({ theme: '', stored: null })

  await page.evaluate(() => {
    // Only writing fails; reading still works and finds no entry.
    Storage.prototype.setItem = () => {
      throw new DOMException('Full', 'QuotaExceededError')
    }
  })
  await page.getByRole('button', toAlternative).click()
  await dialog.waitFor()
  expect(await themeState(page)).toMatchObject({ theme: '', stored: null })
  await answer('Повторить')
  // Writes still fail here, but no unusable value is stored as at the first retry, and the dialog
  // closes.
  await dialog.waitFor({ state: 'hidden' })
})
