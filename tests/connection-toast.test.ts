/*
 * Checks the message that appears while the realtime connection fails. Both journeys cause the
 * failure by answering the ticket request with 503, which has to be set up before the page opens
 * so that its first attempt already fails. One then checks that the toast leaves controls
 * reachable, the other when a dismissed toast may return.
 */
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './support/journey'

const connectionToast = (page: Page) =>
  page.getByRole('listitem').filter({ hasText: 'Нет соединения. Пробуем снова…' })

/** Fails when another element covers this one. */
const expectUncovered = (element: Locator) => element.click({ trial: true, timeout: 5000 })

journey.for([
  { width: 390, height: 844 },
  { width: 1440, height: 900 },
])(
  'a toast covers neither the message field nor the player at a width of $width px',
  async (viewport, { page, site, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await page.setViewportSize(viewport)
    await signIn('mika')
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 503 })
    await open('/messages/nika')
    // Without this wait the checks could pass before there is a toast to cover anything.
    await connectionToast(page).waitFor()
    await expectUncovered(page.getByRole('textbox', { name: 'Сообщение' }))
    await page.getByRole('textbox', { name: 'Сообщение' }).fill('Слышно?')
    await page.getByRole('button', { name: 'Отправить сообщение' }).click()
    // Only the ticket path fails, so the message must still go through.
    await page.getByRole('article').filter({ hasText: 'Слышно?' }).waitFor()

    await open('/anime/101')
    const player = page.getByRole('region', { name: 'Прилив у красных ворот' })
    await player.getByText('/ 01:40').waitFor()
    await connectionToast(page).waitFor()
    // The player is tried at the bottom and then at the top of the viewport, since a toast in a
    // fixed place could cover its controls in just one of the two.
    for (const block of ['end', 'start'] as const) {
      await player.evaluate((element, at) => element.scrollIntoView({ block: at }), block)
      for (const name of ['Воспроизвести', 'Настройки плеера', 'Полный экран']) {
        await expectUncovered(player.getByRole('button', { name }))
      }
    }
  },
)

journey(
  'a dismissed connection message reappears when the connection drops again',
  async ({ page, site, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    const removeFault = site.faults.add({ path: '/me/realtime/ws-ticket', status: 503 })
    await open('/games')
    await connectionToast(page).waitFor()
    await expectUncovered(page.getByRole('button', { name: 'Открыть сообщения' }))
    await connectionToast(page).getByRole('button', { name: 'Закрыть уведомление' }).click()
    await connectionToast(page).waitFor({ state: 'detached' })
    const attempt = () => page.waitForResponse(/ws-ticket/)
    // Two more failed attempts have to pass before the count of 0 shows that retries leave the
    // toast dismissed.
    await attempt()
    await attempt()
    expect(await connectionToast(page).count()).toBe(0)
    removeFault()
    await page.waitForEvent('websocket')
    // The new fault does not close a socket that is already open, so the sockets are also dropped
    // below.
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 503 })
    await expect
      .poll(async () => {
        // Dropped again on every poll, because the page can report a socket before the server has
        // accepted it.
        site.sockets.dropAll()
        return connectionToast(page).count()
      })
      .toBe(1)
  },
)
