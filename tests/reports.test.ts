/*
 * Follows reports from a reader's complaint to a moderator's decision. The helpers find a report
 * by its text and confirm an action in the dialog it opens. One case has two moderators act on the
 * same report, the other dismisses everything from one reporter and checks how the pages of the
 * list react.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey, openPage } from './support/journey'

const reportedText = 'Хочу рассказать, чем всё кончится'
const reportOf = (page: Page, text: string) => page.getByRole('listitem').filter({ hasText: text })

async function openReports(page: Page): Promise<void> {
  await openPage(page, '/admin')
  await page.getByRole('button', { name: 'Жалобы' }).click()
}

/**
 * The action button is looked up inside the report and the confirmation inside the dialog, since
 * both may have similar labels.
 */
async function choose(page: Page, text: string, action: string, confirmation: string) {
  await reportOf(page, text).getByRole('button', { name: action }).click()
  await page.getByRole('dialog').getByRole('button', { name: confirmation }).click()
}

journey(
  'a reported message is deleted from the chat',
  async ({ page, open, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    const nika = await openAs('nika')
    await nika.goto('/messages/channel/global')
    await nika.getByRole('textbox', { name: 'Сообщение' }).fill(reportedText)
    await nika.keyboard.press('Enter')
    await signIn('mika')
    await open('/messages/channel/global')
    const message = page.getByRole('article').filter({ hasText: reportedText })
    await message.click({ button: 'right' })
    await page.getByRole('menuitem', { name: 'Пожаловаться' }).click()
    await page.getByText('Жалоба отправлена').waitFor()

    const sova = await openAs('sova')
    const colleague = await openAs('sova')
    const seeReport = async (administrator: Page) => {
      await openReports(administrator)
      await reportOf(administrator, reportedText).getByText('@mika').waitFor()
    }
    // Both lists have to be loaded before anything is deleted. Otherwise the second moderator
    // would never see the outdated report that the end of the test relies on.
    await Promise.all([seeReport(sova), seeReport(colleague)])
    await choose(sova, reportedText, 'Удалить сообщение', 'Удалить')
    await sova.getByText('Сообщение удалено').waitFor()
    expect(await reportOf(sova, reportedText).count()).toBe(0)
    // The chat of the reporting user is still open, so the message has to vanish there without a
    // reload.
    await message.waitFor({ state: 'detached' })

    // The other moderator learns that the message has already been deleted.
    await choose(colleague, reportedText, 'Удалить сообщение', 'Удалить')
    const dialog = colleague.getByRole('dialog', { name: 'Удалить сообщение?' })
    await dialog.getByRole('alert').getByText('Сообщение не найдено').waitFor()
    await dialog.getByRole('button', { name: 'Отмена' }).click()
    // Closing the dialog is enough to drop the outdated report from the second list.
    expect(await reportOf(colleague, reportedText).count()).toBe(0)
  },
)

journey('all reports of one user can be dismissed', async ({ page, signIn }) => {
  await signIn('sova')
  await openReports(page)
  const own = reportOf(page, 'Десять. Две последние')
  // Waits for the report to be rendered, since counting the absent delete button on an empty page
  // would prove nothing.
  await own.getByRole('button', { name: 'Отклонить жалобу' }).waitFor()
  expect(await own.getByRole('button', { name: 'Удалить сообщение' }).count()).toBe(0)

  await page.getByRole('button', { name: 'Вперёд' }).click()
  await page.getByText('2 / 2', { exact: true }).waitFor()
  await choose(page, 'велосипед', 'Отклонить все от заявителя', 'Удалить')
  await page.getByText('Жалобы от заявителя отклонены').waitFor()
  await page.getByText('На этой странице жалоб нет').waitFor()
  // Dismissing the reports leaves a single page while the viewer stays on the second, hence "2 /
  // 1". Going back has to work from there.
  await page.getByText('2 / 1', { exact: true }).waitFor()
  await page.getByRole('button', { name: 'Назад' }).click()
  await reportOf(page, 'Место у окна моё').waitFor()
  // The list stays unchanged until it has been reloaded.
  await expect.poll(() => page.getByText('@ne_spoilerite').count()).toBe(0)
})
