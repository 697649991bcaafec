/*
 * Drives the administration page at /admin, signed in as sova, through three journeys: searching
 * the accounts, retrying a statistics report and resetting a failed job. Failures are injected
 * through site.faults, and a journey that provokes one first adds a pattern to expectedErrors for
 * the browser error it causes. The locators match the Russian texts of the interface, so rewording
 * the page changes what they find.
 */
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

journey('administrators find an account among thousands', async ({ page, open, signIn }) => {
  await signIn('sova')
  // A Set keeps insertion order and drops repeats, so the comparison below checks which distinct
  // queries were sent and in what order, while a repeated request for the same page does no harm.
  const asked = new Set<string>()
  page.on('request', (request) => {
    const { pathname, search } = new URL(request.url())
    if (pathname.endsWith('/admin/users')) asked.add(search)
  })
  await open('/admin')
  const rows = page.getByRole('table').getByRole('row')
  await rows.filter({ hasText: '@sova' }).getByText('admin', { exact: true }).waitFor()
  // Twenty accounts, as in per_page=20, and the header row.
  expect(await rows.count()).toBe(21)
  await page.getByRole('button', { name: 'Вперёд' }).click()
  await page.getByText(/^2 \/ \d+$/).waitFor()

  // Typing resets the list to the first page, and only the final text is requested.
  const search = page.getByRole('textbox', { name: 'Поиск пользователей' })
  // With 40 ms between keys the four letters arrive as separate inputs. A request for a prefix
  // such as "м" would add a fourth entry to the set.
  await search.pressSequentially('мика', { delay: 40 })
  await rows.filter({ hasText: 'mika@vantik.example' }).waitFor()
  expect([...asked]).toEqual([
    '?page=1&per_page=20',
    '?page=2&per_page=20',
    `?page=1&per_page=20&search=${encodeURIComponent('мика')}`,
  ])
  await search.fill('никого такого')
  await page.getByText('Пользователи не найдены').waitFor()
})

journey(
  'a failed report doesn’t affect the others',
  async ({ page, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await signIn('sova')
    const fault = { path: '/admin/retention', status: 503 } as const
    const removeFault = site.faults.add(fault)
    await open('/admin')
    await page.getByRole('button', { name: 'Статистика' }).click()
    const problem = page.getByRole('alert').filter({ hasText: 'Не удалось получить отчёт' })
    await problem.waitFor()
    const card = (label: string) => page.locator('dl > div').filter({ hasText: label })
    await card('Аниме в каталоге').getByText(/^\d+$/).waitFor()

    // The error stays visible while the report is being retried.
    removeFault()
    // Lets exactly one more request fail, so the first retry ends in the error again and the
    // second one succeeds.
    site.faults.add({ ...fault, times: 1 })
    // The disabled state lasts only as long as the request, so the answer is held until it has
    // been seen.
    const releaseRequests = await holdRequests(page, '**/admin/retention*')
    const retry = problem.getByRole('button', { name: 'Повторить' })
    await retry.click()
    await page.getByRole('button', { name: 'Повторить', disabled: true }).waitFor()
    releaseRequests()
    await page.getByRole('button', { name: 'Повторить', disabled: false }).click()
    await page.getByRole('columnheader', { name: 'Вернулись на 1–7 день' }).waitFor()
    expect(await page.getByRole('rowheader').count()).toBe(12)
  },
)

journey('a failed job can be reset', async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of 409/)
  await signIn('sova')
  await open('/admin')
  await page.getByRole('button', { name: 'Синхронизация' }).click()
  const job = page.getByRole('listitem').filter({ hasText: 'Превью серий TMDB' })
  await job.getByText('ошибка').waitFor()
  await job.getByRole('button', { name: 'Сбросить' }).click()

  const dialog = page.getByRole('dialog', { name: 'Сбросить задачу' })
  const confirm = dialog.getByRole('button', { name: 'Сбросить' })
  // Only the first confirmation meets the conflict. The dialog has to stay open with its message
  // for the second click to succeed.
  site.faults.add({ method: 'POST', path: /reset$/, status: 409, code: 'CONFLICT', times: 1 })
  await confirm.click()
  await dialog.getByRole('alert').getByText('Данные изменились').waitFor()
  await confirm.click()
  await page.getByText('Сброс задачи запрошен').waitFor()
  await dialog.waitFor({ state: 'hidden' })
  await job.getByText('Сброс запрошен').waitFor()
  expect(await job.getByRole('button', { name: 'Сбросить' }).isDisabled()).toBe(true)

  // The reset is carried out in the site's own time, so its clock moves on by a minute before the
  // list is refreshed.
  site.world.advance(60_000)
  await page.getByRole('button', { name: 'Обновить' }).click()
  await job.getByText('выполняется').waitFor()
})
