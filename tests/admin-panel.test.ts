/*
 * Tests the admin panel under awkward conditions: a session that is renewed or refused while forms
 * hold unsaved input, and very long names on a narrow screen. The first test repeats one
 * disturbance after filling in each of three forms and checks that the input is still there. The
 * second prepares its data through the API before opening the panel.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const openSection = (page: Page, name: string) => page.getByRole('button', { name }).first().click()

journey(
  'unsaved admin forms survive another sign-in and a refused request',
  async ({ page, context, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/status of 401/, /Presence heartbeat failed/)
    await signIn('sova')
    const otherTab = await context.newPage()
    await otherTab.goto('/about')

    /** Signs in again in another tab, and fails one request of this one. */
    async function disturbSession(): Promise<void> {
      // The wait is registered before the sign-in that leads to the request, since a response that
      // arrived earlier would be missed. The heartbeat below follows the same order.
      const hasLooked = page.waitForResponse(/\/users\/me$/)
      await signIn('sova')
      // Posting from the other tab lets the page under test learn of the new session as it would
      // from a second window.
      await otherTab.evaluate(() =>
        new BroadcastChannel('vantik:auth-session').postMessage('session-changed'),
      )
      await hasLooked
      // Limited to one failure, so later heartbeats are answered normally again.
      site.faults.add({ path: '/presence/heartbeat', status: 401, code: 'UNAUTHORIZED', times: 1 })
      const isRefused = page.waitForResponse(/presence\/heartbeat$/)
      // The synthetic event makes the page send a heartbeat now, without waiting for its next
      // regular one.
      await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
      await isRefused
    }

    await open('/admin')
    await openSection(page, 'Стримеры')
    await openSection(page, 'Добавить стримера')
    const name = page.getByLabel('Имя', { exact: true })
    await name.fill('Тихий час')
    await disturbSession()
    expect(await name.inputValue()).toBe('Тихий час')

    await openSection(page, 'Источники видео')
    await openSection(page, 'Сопоставить серии')
    const rules = page.getByLabel(/^Правила каталога/)
    // The field isn't necessarily enabled as soon as the dialog opens, so its state is polled
    // first.
    await expect.poll(() => rules.isEnabled()).toBe(true)
    await rules.fill('{"cards": []}')
    await disturbSession()
    expect(await rules.inputValue()).toBe('{"cards": []}')
    await page.getByRole('dialog').getByRole('button', { name: 'Отмена' }).click()

    await openSection(page, 'Изображения')
    await openSection(page, 'Выбрать')
    const poster = page.getByRole('button', { name: 'Постер: ja' }).first()
    await poster.click()
    await disturbSession()
    expect(await poster.getAttribute('aria-pressed')).toBe('true')
  },
)

journey(
  'a long name without spaces doesn’t widen the page on a phone',
  async ({ page, open, signIn, openAs }) => {
    // Fifty letters without a space offer no place to break the line, so a layout that doesn't
    // handle this grows wider than the screen.
    const longName = 'Ж'.repeat(50)
    const chat = '/api/v1/me/messages/global'
    // The context's request object shares its cookies, so these calls are made as the signed-in
    // user.
    const { request: mika } = (await openAs('mika')).context()
    await mika.patch('/api/v1/users/me', { data: { name: longName } })
    const { id } = await (await mika.post(chat, { data: { body: longName } })).json()
    const { request: nika } = (await openAs('nika')).context()
    // A second user reports the message, which gives the complaints section an entry with the long
    // text.
    await nika.post(`${chat}/${id}/report`)

    await signIn('sova')
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/admin')
    for (const section of ['Жалобы', 'Стримеры', 'Источники видео', 'Сокрытие тайтлов']) {
      await openSection(page, section)
      await page.locator('.admin').getByRole('listitem').last().waitFor()
      // The document is 390 pixels wide only if nothing overflows the viewport set above. The
      // section name is passed along so that a failure tells which one was too wide.
      expect(await page.evaluate(() => document.documentElement.scrollWidth), section).toBe(390)
    }
  },
)
