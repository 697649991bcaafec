/*
 * Covers personal lists from both sides: managing the lists themselves and changing the titles in
 * them. The journeys act through menus and dialogs, then wait for a toast or for changed page
 * content before they go on, because the next step depends on the saved result. The last one works
 * in two tabs and expects a mark set in one to appear in the other.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const waitForToast = (page: Page, text: string) =>
  page.locator('.toaster').getByText(text).waitFor()
const nameField = (page: Page) => page.getByRole('dialog').getByLabel('Название списка')

async function choose(page: Page, list: string, action: string) {
  await page.getByRole('button', { name: `Действия со списком «${list}»` }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

journey('a list can be created, renamed and deleted', async ({ page, open, signIn }) => {
  // Collects the methods of requests that change lists, in order, so the test can also prove that
  // a step sent nothing.
  const changes: string[] = []
  page.on('request', (request) => {
    if (request.method() !== 'GET' && request.url().includes('/customlists')) {
      changes.push(request.method())
    }
  })
  await signIn('mika')
  await open('/my-list')
  await page.getByRole('link', { name: 'Сейчас смотрю 11' }).waitFor()

  await page.getByRole('button', { name: 'Создать Новый список' }).click()
  const create = page.getByRole('dialog').getByRole('button', { name: 'Создать' })
  expect(await create.isDisabled()).toBe(true)
  await nameField(page).fill('Осень в наушниках')
  await create.click()
  await waitForToast(page, 'Список создан')
  // The exact match matters after the rename, since "Осень" is also the beginning of the old name.
  const card = (name: string) => page.getByRole('main').getByRole('link', { name, exact: true })
  await card('Осень в наушниках').waitFor()

  await choose(page, 'Осень в наушниках', 'Переименовать')
  // The same name with spaces around it counts as unchanged: the dialog closes and the record
  // still holds just the POST.
  await nameField(page).fill(' Осень в наушниках ')
  await page.keyboard.press('Enter')
  await nameField(page).waitFor({ state: 'detached' })
  expect(changes).toEqual(['POST'])

  await choose(page, 'Осень в наушниках', 'Переименовать')
  await nameField(page).fill('Осень')
  await page.keyboard.press('Enter')
  await waitForToast(page, 'Список переименован')
  await card('Осень').waitFor()

  await choose(page, 'Осень', 'Удалить')
  await waitForToast(page, 'Список удалён')
  // The menu action deletes at once; no confirmation is answered here.
  await card('Осень').waitFor({ state: 'detached' })
  expect(changes).toEqual(['POST', 'PATCH', 'DELETE'])
  // No part of the dialogs still covers the page.
  await card('Дождь в кадре').click()
  await page.getByRole('heading', { name: 'Дождь в кадре' }).waitFor()
})

journey(
  'only the owner can remove titles from a list',
  async ({ page, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    const list = '/list/5eed1157-0000-4000-8000-000000000101'
    const remove = page.getByRole('button', { name: 'Удалить из списка' })
    // Opened before signing in, to see the list as a visitor does.
    await open(list)
    await page.getByText('7 аниме').waitFor()
    // The count of 0 below means something only after the titles have been rendered.
    await page.getByRole('article').first().waitFor()
    expect(await remove.count()).toBe(0)

    await signIn('mika')
    await open(list)
    await remove.first().click()
    const dialog = page.getByRole('dialog', { name: 'Удалить из списка?' })
    const confirm = dialog.getByRole('button', { name: 'Удалить' })
    // Fails just the first DELETE. The dialog must stay open after the error, so that the second
    // click on the same button can succeed.
    site.faults.add({ method: 'DELETE', path: /^\/customlists\//, status: 503, times: 1 })
    await confirm.click()
    await page.locator('.toaster [data-type=error]').waitFor()
    await confirm.click()
    await waitForToast(page, 'Аниме удалено из списка')
    await dialog.waitFor({ state: 'detached' })
    // One of the 7 titles is gone, although the removal was tried twice.
    await page.getByText('6 аниме').waitFor()
    await page.getByRole('link', { name: 'Назад в профиль' }).click()
    await page.waitForURL('/user/mika')
  },
)

journey(
  'a change in a new tab appears in the list from which it was opened',
  async ({ page, context, open, signIn }) => {
    await signIn('mika')
    await open('/top')
    const unmarked = page.getByRole('button', { name: 'Отметить аниме' })
    const card = page.locator('main article').filter({ has: unmarked }).first()
    // The title is saved as text because the card is found by its unmarked button. Once marked, it
    // would no longer match, and the locator would move on to another card.
    const title = (await card.getByRole('heading').textContent()) ?? ''
    // Starts listening before the middle click, or the new tab's event could be missed.
    const opened = context.waitForEvent('page')
    await card.getByRole('link', { name: title, exact: true }).click({ button: 'middle' })
    const tab = await opened
    await tab.getByRole('button', { name: 'Отметить как' }).click()
    await tab.getByRole('menuitem', { name: 'В планах' }).click()
    // The first tab is not reloaded, so the change has to reach it by itself.
    await page
      .locator('main article')
      .filter({ hasText: title })
      .getByRole('button', { name: 'В планах' })
      .waitFor()
  },
)
