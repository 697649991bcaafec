/*
 * Drives one or two browser pages through shared viewing rooms and checks what each viewer sees. A
 * journey typically opens a room from a title's page or the public list, acts through the player
 * or chat of one page, then waits for the effect on the other. expectInSync is the common
 * yardstick for playback: it polls the video elements until state, position and spread agree.
 * Setup comes before use: a room's address is handed on once it contains watchRoom, and routes,
 * socket handlers and init scripts are installed before the page that needs them loads.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { pressControl, seek } from './support/actions/player-controls'
import { journey } from './support/journey'

/**
 * A string matches part of an accessible name, ignoring case, so a journey that must tell similar
 * buttons apart queries with exact itself.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const chat = (page: Page) => page.getByRole('region', { name: 'Чат комнаты' })
/**
 * Filling replaces any draft and leaves the focus in the field, which is why the Enter that
 * follows reaches it.
 */
const sendMessage = async (page: Page, text: string) => {
  await chat(page).getByLabel('Сообщение', { exact: true }).fill(text)
  await page.keyboard.press('Enter')
}
/**
 * Focuses the player first, because a key pressed while the chat field has the focus would be
 * typed there.
 */
const press = async (page: Page, key: string) => {
  await page.locator('dialog.player').focus()
  await page.keyboard.press(key)
}
/**
 * Expects all videos to play, or all to be paused, from this second on. Delays are caught up while the room is paused:
 * only then must the videos be less than half a second apart.
 */
async function expectInSync(pages: Page[], isPlaying: boolean, from: number): Promise<void> {
  // For a playing video the clock is subtracted: 41 s read at clock 1000 gives -959, and 41.2 s
  // read 0.2 s later gives -959 too.
  const look = (page: Page) =>
    page.locator('video').evaluate((video: HTMLVideoElement) => ({
      isPlaying: !video.paused,
      // The position extrapolated to the same moment for all pages, so that the order of the calls doesn't matter.
      position: video.currentTime - (video.paused ? 0 : Date.now() / 1000),
      time: video.currentTime,
    }))
  await expect
    .poll(async () => {
      const videos = await Promise.all(pages.map(look))
      const positions = videos.map(({ position }) => position)
      // With a single page this is 0, so such calls check only the state and the position reached.
      const apart = Math.max(...positions) - Math.min(...positions)
      // One object holds all three results, so they must be true in the same round of polling, not
      // one after another.
      return {
        playing: videos.map((video) => video.isPlaying),
        haveReached: videos.every(({ time }) => time >= from),
        areInSync: apart < (isPlaying ? 3 : 0.5),
      }
    })
    .toEqual({ playing: pages.map(() => isPlaying), haveReached: true, areInSync: true })
}

/** Creates a room for the first page and lets the second one join. */
async function joinRoom(host: Page, guest: Page): Promise<void> {
  await host.goto('/anime/101')
  await button(host, 'Смотреть вместе').click()
  // The address names the room only after its creation; copied earlier, it would lead the guest to
  // the plain title page.
  await host.waitForURL(/watchRoom=/)
  await guest.goto(host.url())
  // Both pages must count two viewers before the caller goes on, or its first command could
  // precede the guest's arrival.
  for (const page of [host, guest]) await chat(page).getByText('2 зрителя').waitFor()
}

/**
 * Simulates a slow connection: the video arrives in parts, and the user's commands take most of a second. Returns a
 * function that loads the video up to a byte, or all of it.
 */
async function simulateSlowConnection(
  page: Page,
  initialBytes: number,
): Promise<(upTo?: number) => void> {
  const video = readFileSync('site/media/film-720.mp4')
  // The end of the servable bytes, exclusive. Requests read it anew after each wait, and the
  // returned function moves it.
  let arrived = initialBytes
  const waiting: (() => void)[] = []
  await page.route('**/media/film-720.mp4', async (route) => {
    // A header of "bytes=500-900" gives 500. The requested end is ignored, since the answer
    // reaches as far as the video has arrived.
    const [, from] = /bytes=(\d+)/.exec(route.request().headers()['range'] ?? '') ?? []
    const start = Number(from)
    // A loop, because a release may still end before this request's start. A start equal to
    // arrived waits as well: there would be no byte to send.
    while (start >= arrived) await new Promise<void>((resume) => waiting.push(resume))
    // With start 0 and 100,000 bytes arrived, the range reads 0-99999, as its end is inclusive
    // while subarray's is not. The full length after the slash tells the browser that more is to
    // come.
    await route.fulfill({
      status: 206,
      contentType: 'video/mp4',
      headers: { 'Content-Range': `bytes ${start}-${arrived - 1}/${video.length}` },
      body: video.subarray(start, arrived),
    })
  })
  // Only messages from the page are held back, by 800 ms each. Those from the server are still
  // forwarded at once, as no handler is set for them.
  await page.routeWebSocket(/\/watch\/rooms\//, (socket) => {
    const server = socket.connectToServer()
    socket.onMessage((message) => setTimeout(() => server.send(message), 800))
  })
  // The argument is a position in the file, not an amount to add: 100,000 followed by 160,000
  // releases 60,000 more bytes.
  return (upTo = video.length) => {
    arrived = upTo
    // Emptying the list first lets requests that are still short of their start queue up again for
    // the next release.
    for (const resume of waiting.splice(0)) resume()
  }
}

journey(
  'a guest follows an invitation, and two users watch in sync until the room is closed',
  async ({ page, open, openAs, site, expectedErrors }) => {
    expectedErrors.push(/WebSocket connection|status of 503/)
    const host = await openAs('nika')
    await host.goto('/anime/101')
    await button(host, 'Смотреть вместе').click()
    await host.waitForURL(/watchRoom=/)
    await chat(host).getByText('1 зритель').waitFor()

    // The guest isn't signed in yet. Coming back to the very same address after the login shows
    // that the invitation wasn't lost on the way.
    await open(host.url())
    await button(page, 'Google').click()
    await page.getByText('Гриша Полозов').click()
    await page.waitForURL(host.url())
    await chat(host).getByText('Гриша Полозов вошёл в комнату').waitFor()
    const both = [host, page]

    await press(page, 'k')
    await expectInSync(both, true, 1)
    await seek(host, 40)
    // The bound lies a second past the target of the jump, so the videos must have played on after
    // it.
    await expectInSync(both, true, 41)
    await press(host, 'k')
    await expectInSync(both, false, 41)
    await pressControl(page, /^Серия/)
    await page.getByRole('option', { name: '3 серия' }).click()
    await button(host, 'Серия: 3 серия').waitFor()
    await press(host, 'k')
    await expectInSync(both, true, 1)

    await sendMessage(host, 'Сейчас будет колокол')
    await chat(page).getByText('Сейчас будет колокол').waitFor()
    await chat(page).getByLabel('Сообщение', { exact: true }).focus()
    // The draft is typed in three pieces without focusing the field again. They form one message
    // only if the field keeps its focus and text while the connection is lost and restored.
    await page.keyboard.type('Стой, ')
    // The fault must stand before the sockets drop, or the page could reconnect at once. Calling
    // the returned function lifts it.
    const connect = site.faults.add({ path: /\/ws-ticket$/, status: 503 })
    // Fails a single request for the history, so that the retry further down succeeds.
    await page.route('**/chat', (route) => route.fulfill({ status: 503 }), { times: 1 })
    site.sockets.dropAll()
    await chat(page).getByText('Не удалось подключиться').waitFor()
    await page.keyboard.type('@nika! ')
    connect()
    await chat(page).getByText('Не удалось загрузить историю чата').waitFor()
    await page.keyboard.type('Отмотай')
    // The message about the lost connection may still offer the same button.
    await chat(page).getByRole('button', { name: 'Повторить', exact: true }).click()
    await chat(page).getByText('Сейчас будет колокол').waitFor()
    await button(page, 'Отправить сообщение').click()
    await chat(host).getByText('Стой, @nika! Отмотай').waitFor()
    await chat(host).getByRole('link', { name: '@nika' }).waitFor()
    // A command from the page that was cut off shows that its new connection works in both
    // directions.
    await seek(page, 60)
    await expectInSync(both, true, 61)
    await button(host, 'Закрыть совместный просмотр').click()
    await host.waitForURL('/anime/101')
    await page.getByText('Организатор завершил совместный просмотр.').waitFor()
    await button(page, 'Обычный просмотр').click()
    await page.waitForURL('/anime/101')
  },
)

journey(
  'a public room can be created, found in the list and left',
  async ({ page, open, signIn, openAs, site, expectedErrors }) => {
    expectedErrors.push(/409 \(Conflict\)/)
    await signIn('mika')
    const friend = await openAs('nika')
    await open('/watch')
    await page.getByLabel('Найти аниме для комнаты').fill('лисий час')
    await button(page, /Лисий час 2/)
      .first()
      .click()
    const path = '/watch/rooms'
    // Refuses only the first attempt; the second one reaches the server.
    site.faults.add({ path, status: 409, code: 'WATCH_ROOM_ALREADY_ACTIVE', times: 1 })
    await button(page, 'Создать').press('Enter')
    await page.getByText('У вас уже есть активная комната').waitFor()
    // Pressed without naming the button, so it creates the room only if the focus has stayed there
    // after the refusal.
    await page.keyboard.press('Enter')
    await page.getByText('Выберите видео для совместного просмотра.').waitFor()

    await friend.goto('/watch')
    const card = friend.getByRole('listitem').filter({ hasText: 'Лисий час' })
    await card.getByText('Источник не выбран').waitFor()
    await card.getByRole('link', { name: 'Войти' }).click()
    await button(friend, 'Начать выбранное видео').click()
    await expectInSync([page, friend], true, 1)
    // The friend didn't create the room, yet the pause must reach its creator too.
    await press(friend, 'k')
    await expectInSync([page, friend], false, 1)
    await press(friend, 'k')
    await expectInSync([page, friend], true, 1)

    // A second tab in the same context shares the friend's session. The room still counts two
    // viewers, as it counts users and not tabs.
    const otherTab = await friend.context().newPage()
    await otherTab.goto(friend.url())
    await chat(otherTab).getByText('2 зрителя').waitFor()
    await button(friend, 'Закрыть совместный просмотр').click()
    await otherTab.getByText('Вы больше не в комнате').waitFor()
    await chat(page).getByText('Ника вышел из комнаты').waitFor()
    // The remaining viewer's video must keep playing after the other has left.
    await expectInSync([page], true, 2)
  },
)

journey(
  'another dub after the end restarts the episode for the whole room',
  async ({ page, signIn, openAs }) => {
    await signIn('mika')
    const host = await openAs('nika')
    await joinRoom(host, page)
    await button(host, 'Начать просмотр').click()
    await expectInSync([host, page], true, 0)
    await pressControl(page, /^Серия/)
    await page.getByRole('option').last().click()
    await seek(host, 99)
    // The dub is changed only after the video has ended; before that, a change wouldn't exercise
    // the restart.
    await host.waitForFunction(() => document.querySelector('video')?.ended)
    await pressControl(page, /^Озвучка/)
    await page.getByRole('option', { name: 'Оригинал, озвучка' }).click()
    for (const viewer of [host, page]) await button(viewer, 'Озвучка: Оригинал').waitFor()
    await expectInSync([host, page], true, 1)
    const position = await host
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.currentTime)
    // expectInSync sets only a lower bound, which a video left near second 99 would meet too. This
    // upper bound proves the restart.
    expect(position).toBeLessThan(50)
  },
)

journey(
  'a room waits for a viewer with a slow connection, who misses nothing',
  async ({ page, signIn, openAs }) => {
    await signIn('mika')
    const host = await openAs('nika')
    // Installed before the page joins, with no bytes available, so that the guest's very first
    // request has to wait.
    const releaseMessages = await simulateSlowConnection(page, 0)
    await joinRoom(host, page)
    await button(host, 'Начать просмотр').click()
    // The guest has nothing to play, so the host's video must stop soon after its start.
    await expectInSync([host], false, 0.1)
    releaseMessages(100_000)
    await expectInSync([host], false, 2)
    const position = await host
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.currentTime)
    releaseMessages(160_000)
    // Each release lets the host advance a little before it has to wait again, here by at least a
    // second.
    await expectInSync([host], false, position + 1)
    releaseMessages()
    await expectInSync([host, page], true, position + 2)
    const missed = await page.locator('video').evaluate(({ played }: HTMLVideoElement) => {
      // These are the indexes of the played ranges, needed because TimeRanges is not an array.
      const loadedBytes = Array.from({ length: played.length }, (_, index) => index)
      const seen = loadedBytes.reduce(
        (sum, index) => sum + played.end(index) - played.start(index),
        0,
      )
      // Whatever was skipped before the last played moment: ranges 0–4 and 6–10 give 10 - 8 = 2
      // seconds missed.
      return played.end(played.length - 1) - seen
    })
    expect(missed).toBeLessThan(0.5)
    await press(host, 'k')
    await expectInSync([host, page], false, position + 2)
  },
)

journey(
  'a guest whose browser blocks autoplay joins a playing room with the start button',
  async ({ page, signIn, openAs }) => {
    // Runs before the page's own scripts and again on each load, so a press made before a
    // navigation doesn't count afterwards.
    await page.addInitScript(() => {
      const { play } = HTMLMediaElement.prototype
      let isAllowed = false
      // Capturing sets the flag before the button's own handlers run, which may call play at once.
      addEventListener('pointerdown', () => (isAllowed = true), { capture: true })
      // A regular function and not an arrow, since the original method needs the media element as
      // this.
      HTMLMediaElement.prototype.play = async function () {
        if (!isAllowed) throw new DOMException('', 'NotAllowedError')
        await play.call(this)
      }
    })
    await signIn('mika')
    const host = await openAs('nika')
    await host.goto('/anime/101')
    await button(host, 'Смотреть вместе').click()
    await host.waitForURL(/watchRoom=/)
    await button(host, 'Начать просмотр').click()
    await seek(host, 40)
    await expectInSync([host], true, 41)
    // The room waits for the newcomer, whose video is shown as playing meanwhile.
    await page.goto(host.url())
    await button(page, 'Начать просмотр').click()
    await expectInSync([host, page], true, 41)
  },
)

journey(
  'releasing a speed-up press restores the room’s speed even if the connection drops',
  async ({ page, signIn, openAs, site, expectedErrors }) => {
    expectedErrors.push(/WebSocket connection|status of 503/)
    await signIn('mika')
    const host = await openAs('nika')
    await joinRoom(host, page)
    const both = [host, page]
    const expectRate = (rate: number) =>
      expect
        .poll(() =>
          Promise.all(
            both.map((one) =>
              one.locator('video').evaluate((video: HTMLVideoElement) => video.playbackRate),
            ),
          ),
        )
        .toEqual([rate, rate])
    await button(host, 'Начать просмотр').click()
    await expectInSync(both, true, 0)
    await host.locator('.player-picture').hover()
    await host.mouse.down()
    await expectRate(2)
    // Keeps the host offline while the mouse is released, so the return to normal speed can't be
    // sent at that moment and must follow after the reconnection.
    const reconnect = site.faults.add({ path: /\/ws-ticket$/, status: 503 })
    site.sockets.dropAll()
    await chat(host).getByText('Не удалось подключиться').waitFor()
    await host.mouse.up()
    reconnect()
    await expectRate(1)
    await expectInSync(both, true, 1)
  },
)

journey('the room’s chat stays open when the phone is rotated', async ({ page, open, signIn }) => {
  const upright = { width: 390, height: 844 }
  await page.setViewportSize(upright)
  await signIn('sova')
  await open('/anime/101')
  await button(page, 'Смотреть вместе').click()
  const texts = Array.from({ length: 12 }, (_, index) => `Реплика ${index + 1}`)
  for (const text of texts) {
    await sendMessage(page, text)
    await chat(page).getByText(text, { exact: true }).waitFor()
  }
  // How far the chat's middle is from the window's: edges at 200 and 600 in a height of 844 give
  // |400 - 422| = 22, well below the limit of 211.
  const distance = () =>
    chat(page).evaluate((room) => {
      const { top, bottom } = room.getBoundingClientRect()
      return Math.abs((top + bottom - innerHeight) / 2)
    })
  // The page records the scroll position with a delay.
  await chat(page).evaluate(async (room) => {
    room.scrollIntoView({ block: 'center' })
    await new Promise(requestAnimationFrame)
    await new Promise((later) => setTimeout(later, 200))
  })
  // Turns the phone to landscape and back, as either change could scroll the chat away.
  for (const size of [{ width: 844, height: 390 }, upright]) {
    await page.setViewportSize(size)
    await expect.poll(distance).toBeLessThan(size.height / 4)
  }
})

journey(
  'closing the chat in fullscreen returns the focus to the player, or to its button for keyboard users',
  async ({ page, open, signIn }) => {
    await signIn('sova')
    await open('/anime/101')
    await button(page, 'Смотреть вместе').click()
    await page.waitForURL(/watchRoom=/)
    await press(page, 'f')
    await pressControl(page, 'Открыть чат')
    const overlay = page.locator('.chat-over-film')
    await overlay.getByLabel('Сообщение', { exact: true }).click()
    await page.keyboard.press('Escape')
    // Sent without the press helper, which would focus the player itself and hide a focus that
    // wasn't returned.
    await page.keyboard.press('k')
    await expectInSync([page], true, 0)
    await page.keyboard.press('k')
    await expectInSync([page], false, 0)

    const openButton = button(page, 'Открыть чат')
    await page.keyboard.press('Tab')
    // Opening the chat by key instead of by mouse makes the focus go to the button when it closes.
    await openButton.press('Enter')
    await button(page, 'Закрыть чат').press('Escape')
    await overlay.locator('button[aria-expanded="false"]:focus').waitFor()
  },
)

journey(
  'a draft in a room survives a reload, and undelivered messages can be sent again',
  async ({ page, open, signIn }) => {
    let isLost = false
    await page.routeWebSocket(/\/watch\/rooms\//, (socket) => {
      const server = socket.connectToServer()
      // Swallows messages while the socket stays open, so the page gets no error and can only
      // notice the missing confirmation.
      socket.onMessage((message) => isLost || server.send(message))
    })
    await signIn('sova')
    await open('/anime/101')
    await button(page, 'Смотреть вместе').click()
    await page.waitForURL(/watchRoom=/)
    isLost = true
    await sendMessage(page, 'Слышите?')
    await chat(page).getByText('Отправляется…').waitFor()
    await chat(page).getByLabel('Сообщение', { exact: true }).fill('Проверка')
    await page.reload()
    await chat(page).getByText('Отправка не подтверждена.').waitFor()
    // Must precede the retry, or the repeated message would vanish as well.
    isLost = false
    await chat(page).getByRole('button', { name: 'Повторить' }).click()
    await expect.poll(() => page.locator('.unsent').count()).toBe(0)
    await chat(page).getByText('Слышите?').waitFor()
    const field = chat(page).getByLabel('Сообщение', { exact: true })
    // Sending the old message again must not clear or replace the newer draft.
    expect(await field.inputValue()).toBe('Проверка')
  },
)
