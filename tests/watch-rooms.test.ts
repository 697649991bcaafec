import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey } from './journey'
import { wakeControls } from './wake-controls'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const chat = (page: Page) => page.getByRole('region', { name: 'Чат комнаты' })
const say = async (page: Page, text: string) => {
  await chat(page).getByLabel('Сообщение', { exact: true }).fill(text)
  await page.keyboard.press('Enter')
}
const press = async (page: Page, key: string) => {
  await page.locator('dialog.player').focus()
  await page.keyboard.press(key)
}
const seek = async (page: Page, seconds: number) => {
  await wakeControls(page)
  await page.getByRole('slider', { name: 'Позиция воспроизведения' }).fill(String(seconds))
}

/** Both videos play or both stand, from this second on and less than half a second apart. */
async function expectInStep(pages: Page[], isPlaying: boolean, from: number): Promise<void> {
  const look = (page: Page) =>
    page.locator('video').evaluate((video: HTMLVideoElement) => ({
      isPlaying: !video.paused,
      // Where it was at the turn of the epoch, so that it doesn't matter who is asked first.
      place: video.currentTime - (video.paused ? 0 : Date.now() / 1000),
      time: video.currentTime,
    }))
  await expect
    .poll(async () => {
      const videos = await Promise.all(pages.map(look))
      const places = videos.map(({ place }) => place)
      return (
        videos.every((video) => video.isPlaying === isPlaying && video.time >= from) &&
        Math.max(...places) - Math.min(...places) < 0.5
      )
    })
    .toBe(true)
}

journey(
  'a guest follows an invitation, and two people watch in step until the room is closed',
  { timeout: 90_000 },
  async ({ page, open, meet, site, expected }) => {
    expected.push(/WebSocket connection/)
    const host = await meet('nika')
    await host.goto('/anime/101')
    await button(host, 'Смотреть вместе').click()
    await host.waitForURL(/watchRoom=/)
    await chat(host).getByText('1 зритель').waitFor()

    await open(host.url())
    await button(page, 'Google').click()
    await page.getByText('Гриша Полозов').click()
    await page.waitForURL(host.url())
    await chat(host).getByText('Гриша Полозов вошёл в комнату').waitFor()
    const both = [host, page]

    await press(page, 'k')
    await expectInStep(both, true, 1)
    await seek(host, 40)
    await expectInStep(both, true, 41)
    await press(host, 'k')
    await expectInStep(both, false, 41)
    await button(page, /^Серия/).click()
    await page.getByRole('menuitemradio', { name: '3 серия' }).click()
    await button(host, 'Серия: 3 серия').waitFor()
    await press(host, 'k')
    await expectInStep(both, true, 1)

    site.sockets.dropAll()
    await chat(page).getByText('Не удалось подключиться').waitFor()
    await chat(page).getByText('2 зрителя').waitFor()
    await seek(page, 60)
    await expectInStep(both, true, 61)

    await say(page, 'Стой, @nika! Отмотай')
    await chat(host).getByRole('link', { name: '@nika' }).waitFor()
    await button(host, 'Закрыть совместный просмотр').click()
    await host.waitForURL('/anime/101')
    await page.getByText('Организатор завершил совместный просмотр.').waitFor()
    await button(page, 'Обычный просмотр').click()
    await page.waitForURL('/anime/101')
  },
)

journey(
  'a room is opened for everybody, found in the list, and left again',
  async ({ page, open, signIn, meet, site, expected }) => {
    expected.push(/409 \(Conflict\)/)
    await signIn('mika')
    const friend = await meet('nika')
    await open('/watch')
    await page.getByLabel('Найти аниме для комнаты').fill('лисий час')
    await button(page, /Лисий час 2/)
      .first()
      .click()
    const path = '/watch/rooms'
    site.faults.add({ path, status: 409, code: 'WATCH_ROOM_ALREADY_ACTIVE', times: 1 })
    await button(page, 'Создать').press('Enter')
    await page.getByText('У вас уже есть активная комната').waitFor()
    await page.keyboard.press('Enter')
    await page.getByText('Выберите видео для совместного просмотра.').waitFor()

    await friend.goto('/watch')
    const card = friend.getByRole('listitem').filter({ hasText: 'Лисий час' })
    await card.getByText('Источник не выбран').waitFor()
    await card.getByRole('link', { name: 'Войти' }).click()
    await button(friend, 'Начать выбранное видео').click()
    await expectInStep([page, friend], true, 1)

    await button(friend, 'Закрыть совместный просмотр').click()
    await chat(page).getByText('Ника вышел из комнаты').waitFor()
    await expectInStep([page], true, 2)
  },
)
