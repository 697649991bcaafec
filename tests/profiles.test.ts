import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './journey'

const told = (page: Page, text: string) => page.locator('.toaster').getByText(text).waitFor()
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

journey('a private person lets a follower in', async ({ page, open, signIn }) => {
  const secretive = '/user/chai_posle_polunochi'
  await signIn('yura_ok')
  await open(secretive)
  await page.getByText('Подпишитесь на пользователя').waitFor()
  await button(page, 'Подписаться').click()
  await page.getByText('Заявка на подписку уже отправлена').waitFor()

  await signIn('chai_posle_polunochi')
  await open(`${secretive}?social=pending`)
  const dialog = page.getByRole('dialog')
  const request = dialog.getByRole('listitem').filter({ hasText: '@yura_ok' })
  await request.getByRole('button', { name: 'Принять' }).click()
  expect(new URL(page.url()).search).toBe('')
  await request.waitFor({ state: 'detached' })
  await dialog.getByRole('button', { name: 'Подписчики' }).click()
  await request.getByRole('button', { name: 'Подписаться' }).waitFor()
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: '3 подписчика' }).waitFor()

  await signIn('yura_ok')
  await open(secretive)
  await page.getByRole('heading', { name: 'Базовая коллекция' }).waitFor()
  await page.getByRole('link', { name: 'Написать сообщение' }).waitFor()
})

const blocking = 'a block hides two people from each other until it is taken back'
journey(blocking, async ({ page, open, signIn, site, expected }) => {
  expected.push(/status of (503|403)/)
  await signIn('mika')
  await open('/user/nika')
  await button(page, 'Ещё').click()
  await page.getByRole('menuitem', { name: 'Заблокировать' }).click()
  const confirm = page.getByRole('dialog').getByRole('button', { name: 'Заблокировать' })
  site.faults.add({ method: 'POST', path: '/users/nika/block', status: 503, times: 1 })
  await confirm.click()
  await told(page, 'Не удалось заблокировать')
  await confirm.click()
  await told(page, 'Пользователь заблокирован')
  await page.getByRole('heading', { name: 'Пользователь заблокирован' }).waitFor()
  expect(await button(page, 'Подписаться').count()).toBe(0)

  await button(page, 'Разблокировать').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Разблокировать' }).click()
  await told(page, 'Пользователь разблокирован')
  await button(page, 'Подписаться').waitFor()
})
