/*
 * Walks through the admin review that hides a title or keeps it on the site. The helpers split the
 * work: one opens the dialog for the title, the other fills in a decision and saves it. The first
 * journey follows a decision through to a visitor's page, the second lets two sessions decide on
 * the same title.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { isOnScreen } from './support/actions/on-screen'
import { journey } from './support/journey'

const title = 'Лисий час'
const next = 'Небо цвета помех'

async function openReview(page: Page) {
  await page.getByRole('button', { name: 'Сокрытие тайтлов' }).click()
  await page.getByRole('button', { name: 'Проверить', exact: true }).first().waitFor()
  await page
    .getByRole('listitem')
    .filter({ hasText: title })
    .getByRole('button', { name: 'Проверить' })
    .click()
  const dialog = page.getByRole('dialog', { name: title })
  // The dialog can be visible before its form is, so callers get it only once the form can be
  // filled in.
  await dialog.getByLabel('Основание решения').waitFor()
  return dialog
}

async function decide(page: Page, choice: string, reason: string) {
  // Found without a name, so exactly one dialog may be open on the page.
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel(choice).check()
  await dialog.getByLabel('Основание решения').fill(reason)
  // Returns right after the click. The caller has to wait for the outcome, which may be a closed
  // dialog or a message inside it.
  await dialog.getByRole('button', { name: 'Сохранить решение' }).click()
}

journey(
  'a restricted title disappears from the site',
  async ({ page, open, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    const visitor = await openAs('mika')
    await visitor.goto('/anime/102')
    await visitor.getByRole('heading', { level: 1, name: title }).waitFor()

    await signIn('sova')
    await open('/admin')
    const dialog = await openReview(page)
    // A blank line and a path without a host: the save is refused and the dialog stays open.
    await dialog.getByLabel('Источники').fill(' \n/anime/102')
    await decide(page, 'Скрыть с сайта', 'Ждём письма от правообладателя')
    await dialog.getByText('Проверьте ссылки на источники и доступ администратора.').waitFor()
    // A full address is accepted, even with spaces, empty lines and Cyrillic letters around or in
    // it.
    await dialog.getByLabel('Источники').fill(' https://rights.example/права \n\n')
    await decide(page, 'Скрыть с сайта', 'Ждём письма от правообладателя')
    await dialog.waitFor({ state: 'detached' })
    expect(await page.getByRole('listitem').filter({ hasText: title }).count()).toBe(0)
    // The focus moves to the next title, so that the list can be worked through by keyboard.
    await page.locator('li:focus-within').filter({ hasText: next }).waitFor()
    await page.getByText('Скрыты: 4').waitFor()

    // The visitor opened the page while it was still public, so only a reload can show the change.
    await visitor.reload()
    await visitor.getByRole('heading', { name: 'Страница не найдена' }).waitFor()
  },
)

journey(
  'a simultaneous review shows the first decision',
  async ({ page, open, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(/status of 409/)
    await page.setViewportSize({ width: 390, height: 844 })
    await signIn('sova')
    await open('/admin')
    // Opened before the colleague decides, so this dialog holds outdated data when it is saved and
    // the server answers 409.
    const dialog = await openReview(page)

    const colleague = await openAs('sova')
    await colleague.goto('/admin')
    await openReview(colleague)
    await decide(colleague, 'Показывать на сайте', 'Всё в порядке')
    await colleague.getByRole('dialog').waitFor({ state: 'detached' })

    await decide(page, 'Скрыть с сайта', 'Не в порядке')
    await dialog.getByText('Решение уже изменилось.').waitFor()
    const rationale = dialog.getByLabel('Основание решения')
    // After the conflict the form holds the colleague's reason and choice instead of the rejected
    // ones.
    expect(await rationale.inputValue()).toBe('Всё в порядке')
    const colleagueChoice = dialog.getByLabel('Показывать на сайте')
    expect(await colleagueChoice.isChecked()).toBe(true)
    // On a small screen the form can be scrolled away from the choice, so being checked is not
    // enough.
    await expect.poll(() => isOnScreen(colleagueChoice)).toBe(true)
    await dialog.getByText('Не в порядке').waitFor()

    // The newer decision has now been shown, so the same dialog can be saved without reopening it.
    await decide(page, 'Скрыть с сайта', 'Договорились')
    await dialog.waitFor({ state: 'detached' })
  },
)
