/*
 * Walks through the admin section for artwork in a browser: choosing and positioning a poster,
 * linking a title by hand, and saving over somebody else's change. The helpers open the section,
 * open a title's dialog and save. The tests wait for the dialog to disappear before relying on a
 * save.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const title = 'Лисий час'

async function openSection(page: Page) {
  await page.goto('/admin')
  await page.getByRole('button', { name: 'Изображения' }).click()
  await page.getByRole('listitem').filter({ hasText: title }).waitFor()
}

/**
 * Returns a locator, not a fixed element, so a dialog variable keeps working after its dialog has
 * been closed and opened again for the same title.
 */
async function choose(page: Page, name: string) {
  const row = page.getByRole('listitem').filter({ hasText: name })
  await row.getByRole('button', { name: 'Выбрать' }).click()
  return page.getByRole('dialog', { name })
}

const saveButton = (page: Page) => page.getByRole('button', { name: 'Сохранить изображения' })
const save = (page: Page) => saveButton(page).click()

journey('selected artwork appears on the site at once', async ({ page, signIn, openAs }) => {
  await signIn('sova')
  await openSection(page)
  const dialog = await choose(page, title)
  const poster = dialog.getByRole('button', { name: 'Постер: ja' }).first()
  // Just the last segment of the picture's address is kept, so the visitor's page can be searched
  // for the same file whatever path precedes it.
  const file = (await poster.getByRole('img').getAttribute('src'))?.split('/').at(-1) ?? ''
  await poster.click()
  // End moves the slider to its maximum, and the text that follows confirms the 100% before
  // saving.
  await dialog.getByLabel('По вертикали').first().press('End')
  await dialog.getByText('По вертикали: 100%').waitFor()
  await save(page)
  await dialog.waitFor({ state: 'detached' })
  // Saved artwork can be saved again, but not with a different id whose pictures haven't been previewed.
  await choose(page, title)
  const number = dialog.getByLabel('TMDB ID')
  // Remembered so that the original id can be restored after the attempt with a different one.
  const known = await number.inputValue()
  await number.fill('1')
  expect(await saveButton(page).isDisabled()).toBe(true)
  await number.fill(known)
  await page.keyboard.press('Enter')
  // The click waits for the button to become enabled, so no separate wait is needed after Enter.
  await save(page)
  await dialog.waitFor({ state: 'detached' })

  const visitor = await openAs('mika')
  await visitor.goto('/anime/102')
  const shown = visitor.locator(`main img[src*="${file}"]`).first()
  await shown.waitFor()
  // The second value is the vertical position set to 100% above; the horizontal one wasn't touched
  // and is 50%.
  expect(await shown.getAttribute('style')).toContain('50% 100%')
})

journey('a title without a TMDB match can be linked manually', async ({ page, signIn }) => {
  await signIn('sova')
  await openSection(page)
  await page.getByRole('button', { name: 'Запросить обход каталога' }).click()
  await page.getByText('Задание поставлено в очередь.').waitFor()
  expect(await page.getByRole('button', { name: 'Обход каталога запрошен' }).isDisabled()).toBe(
    true,
  )

  // The spaces and the small first letter are deliberate: the search must still find the title.
  await page.getByLabel('Название аниме').fill(' гироскоп ')
  await page.keyboard.press('Enter')
  await page.getByText('Нет привязки · ZadList 1049').waitFor()
  const dialog = await choose(page, 'Гироскоп')
  await dialog.getByLabel('TMDB ID').fill('240102')
  await dialog.getByRole('button', { name: 'Тип' }).click()
  await page.getByRole('menuitemradio', { name: 'Сериал' }).click()
  await dialog.getByLabel('Сезон').fill('1')
  await page.keyboard.press('Enter')
  await save(page)
  await page.getByText('Найдено · ZadList 1049 · Ручная привязка').waitFor()
})

journey(
  'a simultaneous artwork change is reported as a conflict',
  async ({ page, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(/status of 409/)
    await signIn('sova')
    await openSection(page)
    const dialog = await choose(page, title)
    // Kept for later, to check that this choice outlives the refused save.
    const own = dialog.getByRole('button', { name: 'ZadList' }).first()
    await own.click()

    const colleague = await openAs('sova')
    await openSection(colleague)
    const other = await choose(colleague, title)
    // Saving without changing anything is enough to make the first page's open dialog outdated.
    await save(colleague)
    await other.waitFor({ state: 'detached' })

    // This dialog was opened before the colleague's save, so the server answers with 409 and the
    // dialog stays open with a message.
    await save(page)
    await dialog.getByText('Эти изображения уже изменил кто-то другой.').waitFor()
    expect(await own.getAttribute('aria-pressed')).toBe('true')
    await page.keyboard.press('Escape')
    // Closing and reopening picks up the colleague's version, which is why the same save now
    // succeeds.
    await choose(page, title)
    await save(page)
    await dialog.waitFor({ state: 'detached' })
    // A reopened dialog starts with the last choice, even right after saving.
    await choose(colleague, title)
    await save(colleague)
    await other.waitFor({ state: 'detached' })
  },
)
