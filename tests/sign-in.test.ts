import type { Page } from 'playwright-core'
import { expect, vi } from 'vitest'
import { journey } from './journey'

const profileMenu = (page: Page, name = 'Мика') =>
  page.getByRole('button', { name: `Меню профиля: ${name}` })
const signInLink = (page: Page) => page.getByRole('banner').getByRole('link', { name: 'Войти' })

journey('Google leads back to where the viewer was', async ({ page, open }) => {
  await open('/top?page=2')
  await signInLink(page).click()
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  await page.getByRole('link', { name: 'Отказаться' }).click()
  await page.getByRole('alert').getByText('Начните вход снова').waitFor()
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  await page.getByRole('link', { name: 'Мика' }).click()
  await page.waitForURL('/top?page=2')
  await profileMenu(page).waitFor()

  await open('/login?redirect=%2Fgames')
  await page.waitForURL('/games')
})

journey('a sign-in through Telegram outlives a reload', async ({ page, context, open }) => {
  await open('/login')
  await page.getByRole('button', { name: 'Войти через Telegram' }).click()
  const botLink = page.getByRole('link', { name: 'Открыть Telegram' })
  const address = await botLink.getAttribute('href')
  await open('/top')
  await page.waitForURL('/login')
  expect(await botLink.getAttribute('href')).toBe(address)

  const [bot] = await Promise.all([context.waitForEvent('page'), botLink.click()])
  await bot.getByRole('link', { name: 'Сова' }).click()
  await bot.getByText('Вернитесь на вкладку Vantik').waitFor()
  await profileMenu(page, 'Сова').waitFor()
  await page.waitForURL('/')
})

journey('all tabs know who the viewer is', async ({ page, context, open, signIn, expected }) => {
  await signIn('mika')
  await open('/')
  const other = await context.newPage()
  await other.goto('/top')
  await profileMenu(other).waitFor()
  await profileMenu(page).click()
  await page.getByRole('menuitem', { name: 'Выйти' }).click()
  await signInLink(page).waitFor()
  await signInLink(other).waitFor()

  await signIn('sova')
  await page.reload()
  await profileMenu(page, 'Сова').waitFor()
  // The server ends the session. The next call that needs somebody finds out.
  expected.push(/status of 401/)
  await context.clearCookies()
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))
  await signInLink(page).waitFor()
})

journey('a failed check can be repeated', async ({ page, site, open, signIn, expected }) => {
  expected.push(/status of 500/)
  await signIn('mika')
  const heal = site.faults.add({ path: '/users/me', status: 500 })
  await open('/terms')
  await page.getByRole('alert').getByText('Не удалось проверить вход').waitFor()
  await open('/')
  const dialog = page.getByRole('dialog', { name: 'Не удалось войти' })
  await dialog.waitFor()
  await page.keyboard.press('Escape')
  heal()
  await dialog.getByRole('button', { name: 'Повторить проверку' }).click()
  await profileMenu(page).waitFor()
  expect(await dialog.count()).toBe(0)
})

journey('the viewer’s channel comes back', async ({ page, site, open, signIn, expected }) => {
  expected.push(/status of 503/)
  await signIn('mika')
  await open('/')
  await profileMenu(page).waitFor()

  // A link to another program makes the browser announce that the page is left, and it isn't.
  await page.evaluate(() => location.assign('mailto:support@vantik.example'))
  site.faults.add({ path: '/me/realtime/ws-ticket', status: 503, times: 1 })
  const notice = page.getByText('Нет соединения. Пробуем снова…')
  await vi.waitFor(async () => {
    site.sockets.dropAll()
    expect(await notice.count()).toBe(1)
  }, 10_000)
  await notice.waitFor({ state: 'detached' })

  // Refused for good, and again at once when asked to repeat: the notice must not go with the click.
  expected.push(/status of 403/)
  site.faults.add({ path: '/me/realtime/ws-ticket', status: 403 })
  site.sockets.dropAll()
  const refusal = page.getByText('Не удалось подключиться. Попробуйте ещё раз.')
  await refusal.waitFor()
  const repeated = page.waitForResponse(/ws-ticket/)
  await page.getByRole('button', { name: 'Повторить' }).click()
  await repeated
  await page.waitForTimeout(500)
  expect(await refusal.count()).toBe(1)
})
