/*
 * Breaks the connection at awkward moments and checks that the site keeps what it already shows
 * and recovers by itself. Two means are combined: aborted routes make chosen requests fail while
 * the browser believes it is online, and switching the context offline and back gives pages the
 * browser's own signal that the network has returned. Each test first waits for the visible sign
 * of failure, then restores the connection and waits for the content. The order matters
 * throughout, because a route removed too early would let the first attempt succeed.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { seek } from './support/actions/player-controls'
import { videoState } from './support/actions/video-state'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

/** Requests and messages that may be in flight when the connection drops. */
const connectionErrors =
  /net::ERR|MissingScript|(Presence heartbeat|Experience notification|Google Cast initialization) failed/

/** Restores the network as it happens in practice: the first requests still fail. */
async function restoreNetwork(page: Page, lost: string | RegExp): Promise<void> {
  // Expects the route for the lost addresses to be in place still. Going offline and back
  // announces the network, the requests repeated at that moment are refused by the route, and
  // removing it after the first refusal lets a later attempt through. A page that retried just
  // once would stay broken.
  const context = page.context()
  await context.setOffline(true)
  // Listening starts before the network returns, or a quick failure could be missed.
  const refused = page.waitForEvent('requestfailed')
  await context.setOffline(false)
  await refused
  await page.unroute(lost)
}

journey(
  'failed requests are repeated when the network is back',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(/net::ERR/)
    await signIn('mika')
    await page.route(/api\/v1/, (route) => route.abort('internetdisconnected'))
    await open('/feed')
    const notice = page.getByText('Нет соединения. Пробуем снова…')
    await notice.waitFor()
    // Losing the connection shows a notice but opens no dialog, so the page stays usable, as the
    // press on the theme button confirms.
    expect(await page.getByRole('dialog').count()).toBe(0)
    await page.getByRole('button', { name: 'Альтернативная тема' }).click()

    // The route goes first here, so the requests repeated on the network's return can succeed at
    // once.
    await page.unroute(/api\/v1/)
    await context.setOffline(true)
    await context.setOffline(false)
    await notice.waitFor({ state: 'detached' })
    await page.getByRole('button', { name: 'Меню профиля: Мика' }).waitFor()

    // Covers the catalogue's data and its pictures, which fail in different ways: a button to
    // repeat for the one, an error state on the image for the other.
    const catalog = /api\/v1\/anime|\/t\/p\//
    await page.route(catalog, (route) => route.abort('internetdisconnected'))
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    const repeat = page.getByRole('main').getByRole('button', { name: 'Повторить' })
    await repeat.first().waitFor()
    const brokenPictures = page.locator('main img[data-image-state=error]')
    await brokenPictures.first().waitFor()
    await restoreNetwork(page, catalog)
    await expect.poll(() => repeat.count()).toBe(0)
    await expect.poll(() => brokenPictures.count()).toBe(0)
  },
)

journey(
  'the message about a missing script disappears when the connection is back, and the script loads',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(connectionErrors)
    // The menu's code is a separate script, loaded on demand, so blocking this one address leaves
    // the chat itself working.
    const menu = `**${chunkUrl('src/social/messaging/chat/bubble/message-menu.tsx')}`
    await signIn('mika')
    await page.route(menu, (route) => route.abort())
    await open('/messages/channel/global')
    const message = page.getByRole('article').last()
    await message.click({ button: 'right' })
    const notice = page.getByText('Связь ненадолго пропала.')
    await notice.waitFor()
    await page.unroute(menu)
    await context.setOffline(true)
    await context.setOffline(false)
    await notice.waitFor({ state: 'detached' })
    // The first right-click was lost with the script. A second one has to load it, although the
    // earlier import failed.
    await message.click({ button: 'right' })
    await page.getByRole('menuitem', { name: 'Пожаловаться' }).waitFor()
  },
)

journey(
  'chats, searches and rooms continue when the connection is back',
  async ({ page, context, open, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(connectionErrors)
    const host = await openAs('nika')
    await host.goto('/anime/101')
    await host.getByRole('button', { name: 'Смотреть вместе' }).click()
    await host.waitForURL(/watchRoom=/)

    await signIn('mika')
    await open('/messages/aya_aya')
    const messages = page.getByRole('article')
    const older = page.getByRole('button', { name: 'Предыдущие сообщения' })
    await older.waitFor()
    const known = await messages.count()
    await context.setOffline(true)
    await older.click()
    await page.getByRole('button', { name: 'История не загрузилась. Повторить' }).waitFor()
    // A failed request for older messages must not remove those on the page. The count then grows
    // without another press once the network is back.
    expect(await messages.count()).toBe(known)
    await context.setOffline(false)
    await expect.poll(() => messages.count()).toBeGreaterThan(known)

    const search = page.getByRole('combobox', { name: 'Поиск аниме и пользователей' })
    await search.fill('лисий')
    const find = page.getByRole('option', { name: 'Лисий час' }).first()
    await find.waitFor()
    await context.setOffline(true)
    // The text changes while offline, so the result awaited below belongs to the new search and
    // can't be left over from the first.
    await search.fill('прилив')
    await page.getByText('Не удалось найти аниме.').waitFor()
    await context.setOffline(false)
    await page.getByRole('option', { name: 'Прилив' }).first().waitFor()

    const rooms = '**/watch/rooms/**'
    await page.route(rooms, (route) => route.abort('internetdisconnected'))
    await open(host.url())
    await page.getByText('Совместный просмотр недоступен').waitFor()
    await restoreNetwork(page, rooms)
    // The two viewers are the host, who has stayed in the room, and this page, which has now
    // joined it.
    await page.getByText('2 зрителя').waitFor()
  },
)

journey(
  'a post, its comments and a draft stay while offline',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(connectionErrors)
    const text = page.getByLabel('Текст комментария')
    // Leaves the context offline when it returns, so that the caller can look at the page in that
    // state. Whoever needs the network afterwards has to restore it.
    async function failToSend(): Promise<void> {
      await text.fill('И я слышу колокол')
      await context.setOffline(true)
      // Sending is a write, so a failed GET must be another request. Waiting for it makes sure
      // that the content on the page has had its chance to be lost.
      const renewal = page.waitForEvent('requestfailed', (request) => request.method() === 'GET')
      await page.getByRole('button', { name: 'Отправить' }).click()
      await renewal
      await page.getByText('Не удалось подтвердить действие').waitFor()
      expect(await text.inputValue()).toBe('И я слышу колокол')
    }
    await signIn('mika')
    await open('/posts/5eed0057-0000-4000-8000-000000000036')
    const answer = page.getByText('Лиса считается за кошку?')
    await answer.waitFor()
    await failToSend()
    await page.getByText('Не удалось загрузить комментарии.').waitFor()
    // The failed reload shows its message beside the comments that were loaded before, and doesn't
    // replace them.
    expect(await answer.count()).toBe(1)
    await context.setOffline(false)

    await open('/feed')
    await page.getByRole('button', { name: 'Комментарии' }).first().click()
    await failToSend()
  },
)

journey(
  'the next episode starts automatically once the connection is back',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(connectionErrors)
    await open('/anime/121')
    await page.getByRole('button', { name: 'Начать просмотр' }).click()
    const sources = '**/anime/player/source**'
    // Added after playback has begun, so the first episode has its source and the next one fails.
    await page.route(sources, (route) => route.abort('internetdisconnected'))
    await seek(page, 99)
    await page.getByText('Не удалось загрузить видео').waitFor()
    await restoreNetwork(page, sources)
    await page.getByRole('button', { name: 'Серия: 2 серия' }).waitFor()
    await expect.poll(() => videoState(page)).toMatchObject({ paused: false })
  },
)

journey(
  'a trailer loads once the connection is back',
  async ({ page, context, open, expectedErrors }) => {
    expectedErrors.push(connectionErrors)
    const trailer = /\/embed\//
    await page.route(trailer, (route) =>
      route.fulfill({ contentType: 'text/html', body: '<button>Play</button>' }),
    )
    // The locator is resolved anew at each use, so it also finds the button in the frame created
    // after the return to this page.
    const play = page.getByTitle('Трейлер').contentFrame().getByRole('button', { name: 'Play' })
    await open('/anime/101')
    await play.click()
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await page.waitForURL('/')

    // A fulfilled route answers without the network, so it has to go for the offline request to
    // fail.
    await page.unroute(trailer)
    await context.setOffline(true)
    const lost = page.waitForEvent('requestfailed', (request) => trailer.test(request.url()))
    await page.goBack()
    await page.getByTitle('Трейлер').scrollIntoViewIfNeeded()
    await lost
    expect(await play.count()).toBe(0)
    // Put back before the network returns: the repeated request then gets this button and not the
    // real trailer.
    await page.route(trailer, (route) =>
      route.fulfill({ contentType: 'text/html', body: '<button>Play</button>' }),
    )
    await context.setOffline(false)
    await play.click()
  },
)
