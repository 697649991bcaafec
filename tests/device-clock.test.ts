/*
 * Tests what a page does when time jumps or the device's clock is wrong. Two clocks are in play,
 * the one of `site.world` and the page's fake one, and moving one leaves the other alone. The
 * first test moves the world before the page, so that data requested at the page's new time
 * already belongs to that time. The second sets the page's clock back and cuts the chat's
 * connection to check the order of messages.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { pressControl } from './support/actions/player-controls'
import { setTabVisible } from './support/actions/tab-visibility'
import { journey, openPage } from './support/journey'

declare const noteStop: () => void

const day = 86_400_000

/** Simulates a device waking up: its clock has advanced, while timers and the page's monotonic clock stood still. */
async function wakeUp(page: Page, now: number): Promise<void> {
  // This changes the date without firing timers, so the page has to notice the jump when it
  // becomes visible.
  await page.clock.setSystemTime(now)
  await setTabVisible(page, true)
}

journey(
  'an open page updates to the new week’s shop and the new episode',
  async ({ page, site }) => {
    await page.clock.install({ time: site.world.now() })
    await openPage(page, '/shop')
    const rotation = page.getByRole('timer')
    const readLastMessage = async () => Date.parse((await rotation.getAttribute('datetime')) ?? '')
    const end = await readLastMessage()
    // `advance` takes a duration, so the subtraction lands one day after the old end. The next end
    // is seven days after the old one, which leaves six days, or five and some hours once a moment
    // has passed.
    site.world.advance(end + day - site.world.now())
    await wakeUp(page, site.world.now())
    await expect.poll(readLastMessage).toBe(end + 7 * day)
    expect(await rotation.innerText()).toMatch(/^[56] д\./)

    await openPage(page, '/anime/1118')
    const announced = page.getByText(/^Серия \d+ выйдет/)
    const [, next = ''] = /Серия (\d+)/.exec(await announced.innerText()) ?? []
    const releasedAt = Date.parse((await announced.locator('time').getAttribute('datetime')) ?? '')
    await page.getByRole('button', { name: 'Начать просмотр' }).click()
    const video = page.locator('video')
    const position = () => video.evaluate((video: HTMLVideoElement) => video.currentTime)
    // Playback must have begun, or a count of zero stops would prove nothing.
    await expect.poll(position).toBeGreaterThan(0.5)
    let stops = 0
    await page.exposeFunction('noteStop', () => stops++)
    await video.evaluate((video) => {
      // `emptied` fires when the element's media is unloaded or replaced, which needn't come with
      // a pause.
      for (const stop of ['pause', 'emptied']) video.addEventListener(stop, () => noteStop())
    })

    // The data is requested within a minute after the episode's release.
    site.world.advance(releasedAt + 1000 - site.world.now())
    // The page's clock has run on by itself since the last jump, so the distance is measured from
    // its own time.
    await page.clock.fastForward(releasedAt + 1000 - (await page.evaluate(() => Date.now())))
    await page.clock.fastForward(60_000)
    await page.getByText(`Серия ${Number(next) + 1} выйдет`).waitFor()
    await pressControl(page, /^Серия/)
    await page.getByRole('option', { name: `${next} серия` }).waitFor()
    expect(stops, 'the video keeps playing').toBe(0)
  },
)

journey(
  'undelivered room messages stay last even if the device’s clock is slow',
  async ({ page, openAs, signIn }) => {
    await signIn('mika')
    const chat = page.getByRole('region', { name: 'Чат комнаты' })
    const say = async (text: string) => {
      await chat.getByLabel('Сообщение', { exact: true }).fill(text)
      await page.keyboard.press('Enter')
    }
    let isLost = false
    await page.routeWebSocket(/\/watch\/rooms\//, (socket) => {
      const server = socket.connectToServer()
      socket.onMessage((message) => {
        // Closing the connection instead of forwarding loses the message after the page has sent
        // it. Other messages still pass.
        if (isLost && String(message).includes('chat_message')) server.close()
        else server.send(message)
      })
    })
    // The clock is ten minutes slow. Sorted by device time, «Минуту!» would land above
    // «Начинаем?», though it was written later.
    await page.clock.install({ time: Date.now() - 600_000 })
    await page.clock.resume()
    await openPage(page, '/anime/101')
    await page.getByRole('button', { name: 'Смотреть вместе' }).click()
    await page.waitForURL(/watchRoom=/)
    const friend = await openAs('nika')
    await openPage(friend, page.url())
    const friendsField = friend
      .getByRole('region', { name: 'Чат комнаты' })
      .getByLabel('Сообщение', { exact: true })
    await friendsField.fill('Начинаем?')
    await friend.keyboard.press('Enter')
    await chat.getByText('Начинаем?').waitFor()

    isLost = true
    await say('Минуту!')
    await chat.getByText('Отправка не подтверждена.').waitFor()
    expect(await chat.locator('.bubble').allInnerTexts()).toEqual([
      expect.stringContaining('Начинаем?'),
      expect.stringContaining('Минуту!'),
    ])
  },
)
