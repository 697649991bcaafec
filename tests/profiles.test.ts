/*
 * Covers profile pages as their owners and visitors see them: following, blocking, editing,
 * restored sections and linked sign-in methods. Several cases need two pages at once, either two
 * users or two tabs of one user, and check that an action in one shows up in the other. Toasts
 * mark the end of a request, so they are usually awaited before the next step. Counts and input
 * values read without polling are instant snapshots, which is why something visible is awaited
 * before them.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey, openPage } from './support/journey'

const waitForToast = (page: Page, text: string) =>
  page.locator('.toaster').getByText(text).waitFor()
/**
 * An exact name has to match as a whole and in case, so a longer label that merely contains the
 * text is not picked up.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

journey('a private user accepts a follower', async ({ openAs }) => {
  const privateUser = '/user/chai_posle_polunochi'
  const follower = await openAs('yura_ok')
  await openPage(follower, privateUser)
  await follower.getByText('Подпишитесь на пользователя').waitFor()
  await button(follower, 'Подписаться').click()
  await follower.getByText('Заявка на подписку уже отправлена').waitFor()

  const owner = await openAs('chai_posle_polunochi')
  // The query opens the dialog on the pending requests directly. Accepting one has to clear it
  // from the address, which is checked below.
  await openPage(owner, `${privateUser}?social=pending`)
  const dialog = owner.getByRole('dialog')
  const request = dialog.getByRole('listitem').filter({ hasText: '@yura_ok' })
  await request.getByRole('button', { name: 'Принять' }).click()
  expect(new URL(owner.url()).search).toBe('')
  // The locator describes any list item of this user, so it first waits for the entry to leave the
  // pending list and then finds the same user among the followers.
  await request.waitFor({ state: 'detached' })
  await dialog.getByRole('button', { name: 'Подписчики' }).click()
  await request.getByRole('button', { name: 'Подписаться' }).waitFor()
  await owner.keyboard.press('Escape')
  await owner.getByRole('button', { name: '3 подписчика' }).waitFor()

  // The follower opens the profile again to get the content that was closed to them before the
  // request was accepted.
  await openPage(follower, privateUser)
  await button(follower, 'Коллекции').click()
  await follower.getByRole('heading', { name: 'Базовая коллекция' }).waitFor()
  await follower.getByRole('link', { name: 'Написать сообщение' }).waitFor()
  await button(follower, 'Включить уведомления профиля').click()
  await waitForToast(follower, 'Уведомления профиля включены')
  await button(follower, 'Выключить уведомления профиля').waitFor()
})

const blocking = 'blocking hides two users from each other until it is undone'
journey(blocking, async ({ page, open, signIn, site, expectedErrors }) => {
  expectedErrors.push(/status of (503|403)/)
  await signIn('mika')
  await open('/user/nika')
  await button(page, 'Ещё').click()
  await page.getByRole('menuitem', { name: 'Заблокировать' }).click()
  const confirm = page.getByRole('dialog').getByRole('button', { name: 'Заблокировать' })
  // Only the first attempt fails. The second click on the same button then succeeds, which also
  // shows that the dialog stays open after an error.
  site.faults.add({ method: 'POST', path: '/users/nika/block', status: 503, times: 1 })
  await confirm.click()
  await waitForToast(page, 'Не удалось заблокировать')
  await confirm.click()
  await waitForToast(page, 'Пользователь заблокирован')
  await page.getByRole('heading', { name: 'Пользователь заблокирован' }).waitFor()
  // Counting doesn't wait, so the heading above has to appear first. Otherwise a page still
  // showing the old state could be counted.
  expect(await button(page, 'Подписаться').count()).toBe(0)

  await button(page, 'Разблокировать').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Разблокировать' }).click()
  await waitForToast(page, 'Пользователь разблокирован')
  await button(page, 'Подписаться').waitFor()
})

journey('a user edits their profile and equips cosmetics', async ({ page, open, signIn }) => {
  // Collects the body of each PATCH request in order, so that the end of the test can prove what
  // was sent and what was not.
  const changes: unknown[] = []
  page.on('request', (request) => {
    if (request.method() === 'PATCH') changes.push(request.postDataJSON())
  })
  await signIn('mika')
  await open('/user/mika?linked=google')
  await waitForToast(page, 'Google привязан!')
  const dialog = page.getByRole('dialog')
  const save = dialog.getByRole('button', { name: 'Сохранить' })
  await button(page, 'Изменить профиль').click()
  expect(await save.isDisabled()).toBe(true)
  // Cyrillic letters are refused in a username, so the hint appears and this value must never
  // reach the server.
  await dialog.getByLabel('Юзернейм').fill('мика')
  await dialog.getByRole('paragraph').filter({ hasText: 'только буквы' }).waitFor()
  // Neither an accidental click nor a session refresh discards the changes.
  await page.mouse.click(5, 5)
  const checked = page.waitForResponse(/\/users\/me$/)
  // As another tab announces that the user has signed in or out.
  await page.evaluate(() =>
    new BroadcastChannel('vantik:auth-session').postMessage('session-changed'),
  )
  // The draft is checked only after the session request has been answered, because only then could
  // a refresh have replaced it.
  await checked
  expect(await dialog.getByLabel('Юзернейм').inputValue()).toBe('мика')

  // Equipped items are saved separately from the fields of the form.
  await dialog.getByRole('button', { name: 'Изменить аватарку и рамку' }).click()
  await dialog.getByRole('button', { name: 'Рамка' }).click()
  await dialog.getByRole('button', { name: 'Без рамки' }).click()
  await save.click()
  await waitForToast(page, 'Профиль обновлён')
  const color = dialog.getByRole('button', { name: 'Изменить цвет ника' })
  await color.click()
  await page.keyboard.press('Escape')
  // Matches the button only while it has the focus, so this waits until closing the picker has
  // returned the focus to the button that opened it.
  await color.and(page.locator(':focus')).waitFor()
  await dialog.getByLabel('Юзернейм').fill('mika_draws')
  await page.keyboard.press('Enter')
  await page.waitForURL('/user/mika_draws')
  await page.locator('.profile-head').getByText('@mika_draws').waitFor()
  // Two saves give exactly two requests: the removed frame alone, although the refused name was
  // still in the field, and then the valid username alone.
  expect(changes).toEqual([{ frame: null }, { username: 'mika_draws' }])
})

journey(
  'profile changes in two tabs don’t overwrite each other',
  async ({ page, context, open, signIn }) => {
    await signIn('mika')
    const editorOf = (tab: Page) => tab.getByRole('dialog', { name: 'Изменить профиль' })
    const save = (tab: Page) => editorOf(tab).getByRole('button', { name: 'Сохранить' }).click()
    await open('/user/mika')
    await button(page, 'Изменить профиль').click()
    // This name stays unsaved while the other tab saves a different field.
    await editorOf(page).getByLabel('Имя').fill('Мика с чаем')

    // A page of the same context shares its cookies, so this tab is signed in as the same user.
    const other = await context.newPage()
    await openPage(other, '/user/mika')
    await button(other, 'Изменить профиль').click()
    await editorOf(other).getByLabel('О себе').fill('Рисую по ночам')
    await save(other)
    // The open form takes over the other tab's text in a field that wasn't edited here. Saving
    // before that could send the old text back.
    await expect.poll(() => editorOf(page).getByLabel('О себе').inputValue()).toBe('Рисую по ночам')
    await save(page)
    // Both tabs have to end up with both changes, without a reload.
    for (const tab of [page, other]) {
      await tab.locator('.profile-head').getByText('Мика с чаем').waitFor()
      await tab.locator('.profile-head').getByText('Рисую по ночам').waitFor()
    }
  },
)

journey(
  'the selected profile section and filter are restored when going back',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await open('/user/mika')
    // Finds every pressed button in the main area in page order, so the section comes first and
    // the filter second.
    const chosen = page.locator('main [aria-pressed=true]')
    await button(page, 'Коллекции').click()
    await button(page, 'Смотрю').click()
    await page.locator('main article').first().getByRole('link').first().click()
    await page.waitForURL(/\/anime\//)
    await page.goBack()
    await expect.poll(() => chosen.allInnerTexts()).toEqual(['Коллекции', 'Смотрю'])

    await button(page, 'Посты').click()
    await button(page, 'Коллекции').click()
    // Choosing the section anew resets its filter to "Все". Only going back restores the earlier
    // one.
    expect(await chosen.allInnerTexts()).toEqual(['Коллекции', 'Все'])
  },
)

journey(
  'a second sign-in method can be linked and unlinked',
  async ({ page, context, open, signIn }) => {
    await signIn('mika')
    await open('/user/mika')
    await button(page, 'Изменить профиль').click()
    await button(page, 'Настройки').click()
    await page.getByText('Нельзя отвязать последний способ входа').waitFor()
    await page.getByRole('button', { name: 'Telegram' }).click()
    const link = await page.getByRole('link', { name: 'Открыть Telegram' }).getAttribute('href')
    // The second tab plays the part of the Telegram app: it opens the link and confirms, while the
    // first tab learns of the result by itself.
    const bot = await context.newPage()
    await bot.goto(link ?? '')
    await bot.getByRole('link').first().click()
    await waitForToast(page, 'Telegram привязан!')

    await button(page, 'Отвязать').first().click()
    await waitForToast(page, 'Google отвязан')
    // With Google gone, Telegram is the last method left, so the warning returns.
    await page.getByText('Нельзя отвязать последний способ входа').waitFor()

    await page.getByRole('button', { name: 'Google' }).click()
    await page.getByRole('link', { name: 'Новичок' }).click()
    await waitForToast(page, 'Google привязан!')
  },
)
