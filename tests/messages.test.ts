/*
 * Drives private chats and the global chat in a browser, often with a second user who writes from
 * another page or straight through the API. The tests check the order of messages, duplicates,
 * drafts, unread counts, and that what the user looks at stays in place. Requests are refused,
 * held back or lost on purpose to reach the states between typing and delivery. The helpers find
 * elements by what a user sees and look them up afresh, so values that change are polled.
 */
import type { Page } from 'playwright-core'
import { expect, onTestFinished } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { touchInput } from './support/actions/touch'
import { journey } from './support/journey'

const postPath = '/posts/5eed0057-0000-4000-8000-000000000035'

const field = (page: Page) => page.getByRole('textbox', { name: 'Сообщение' })
/**
 * Matches any message that contains the text, so a short one can match several. Tests then take
 * the last.
 */
const messageWith = (page: Page, text: string) =>
  page.getByRole('article').filter({ hasText: text })
/**
 * The label is matched in part, so it doesn't matter what follows the name.
 */
const row = (page: Page, name: string) =>
  page.getByRole('button', { name: `Открыть переписку с ${name}` })
/**
 * Less than 2 px from the end counts as the bottom, because scrollTop can have a fraction while
 * the two heights are rounded. A list of 1000 px in a window of 400 px with a scrollTop of 599.5
 * has 0.5 px left.
 */
const isAtBottom = (page: Page) =>
  page
    .locator('.chat-list')
    .evaluate((list) => list.scrollHeight - list.scrollTop - list.clientHeight < 2)

/**
 * Returns after the key press and doesn't wait for delivery. A test that depends on delivery has
 * to wait for it.
 */
async function sendMessage(page: Page, text: string): Promise<void> {
  await field(page).fill(text)
  await field(page).press('Enter')
}

journey(
  'two users chat, and each sees new messages at once',
  async ({ page, open, signIn, openAs, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    const nika = await openAs('nika')
    // Nika starts in another chat, so new messages first have to appear as a count in her list.
    await nika.goto('/messages/g_polozov')
    await row(nika, 'Мика').waitFor()
    await open('/messages/nika')

    // The first attempt is refused. The text must be in the field again, so that Enter alone can
    // send it.
    site.faults.add({ method: 'POST', path: '/users/nika/messages', status: 503, times: 1 })
    await sendMessage(page, 'Диплом?')
    await page.getByRole('alert').getByText('Произошла ошибка').waitFor()
    expect(await field(page).inputValue()).toBe('Диплом?')
    await field(page).press('Enter')
    await expect.poll(() => field(page).inputValue()).toBe('')
    expect(await page.getByRole('alert').count()).toBe(0)
    // An unsent bubble could hold the same text, so none may be left when the message is looked
    // for.
    await expect.poll(() => page.locator('.unsent').count()).toBe(0)
    await messageWith(page, 'Диплом?').last().waitFor()
    await sendMessage(page, 'Ника!')
    // The refused attempt must not count: the repeated message and the next one make two.
    await expect.poll(() => row(nika, 'Мика').locator('.count').innerText()).toMatch(/2$/)

    await row(nika, 'Мика').press('Enter')
    // Opening the row with a key must also move the focus into the message field.
    await field(nika).and(nika.locator(':focus')).waitFor()
    await messageWith(nika, 'Ника!').waitFor()
    await row(nika, 'Мика').locator('.count').waitFor({ state: 'detached' })
    const texts = await nika.getByRole('article').allInnerTexts()
    // The last two messages are joined with a comma to check their order. The s flag lets the dots
    // run across line breaks inside a message.
    expect(texts.slice(-2).join()).toMatch(/Диплом\?.*,.*Ника!/s)

    // The list also follows messages that arrive while it is still scrolling.
    for (const text of ['Пишу', 'Глава третья', 'Мика']) await sendMessage(nika, text)
    await messageWith(page, 'Мика').last().waitFor()
    await expect.poll(() => isAtBottom(page)).toBe(true)

    // A menu never covers a message other than its own, even in a short chat.
    await messageWith(nika, 'Глава третья').click({ button: 'right' })
    await nika.getByRole('menuitem').waitFor()
    await sendMessage(page, 'Читаю')
    await messageWith(nika, 'Читаю').waitFor()
    await nika.getByRole('menuitem').waitFor({ state: 'detached' })

    // This time the menu is opened from the keyboard. Its item must take the focus, since Enter
    // then deletes the message, which also has to vanish from the other user's page.
    await messageWith(nika, 'Глава третья').press('ContextMenu')
    await nika.getByRole('menuitem', { name: 'Удалить' }).and(nika.locator(':focus')).waitFor()
    await nika.keyboard.press('Enter')
    await messageWith(page, 'Глава третья').waitFor({ state: 'detached' })
  },
)

journey(
  'messages sent in quick succession arrive in order and only once',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/messages/nika')
    // On a phone the chat fills the page.
    await page.getByRole('heading', { level: 1, name: 'Ника' }).waitFor()
    const written = () => field(page).inputValue()
    const touch = await touchInput(page)
    const send = page.getByRole('button', { name: 'Отправить сообщение' })
    // From here on sent messages wait until the release, so the test can look at them while they
    // are under way.
    const releaseRequests = await holdRequests(page, '**/users/nika/messages')
    await touch.tap(field(page))
    await page.keyboard.type('Привет! ')
    // The second tap must not send the text again. The comparison at the end would show a
    // duplicate.
    for (const _ of [1, 2]) await touch.tap(send)
    // The field isn't tapped again: the text lands in it only if the focus has stayed there after
    // sending.
    await page.keyboard.type('Как дела?')
    await messageWith(page, 'Привет!').waitFor()
    expect(await written()).toBe('Как дела?')

    await page.getByRole('button', { name: 'Вернуться к сообщениям' }).click()
    await row(page, 'Ника').click()
    await expect.poll(() => field(page).isEnabled()).toBe(true)
    // The text typed before leaving the chat must have come back as a draft, as the first Enter
    // sends it without new typing. The second Enter must do nothing.
    for (const _ of [1, 2]) await field(page).press('Enter')
    await field(page).fill('Ты гд?')
    // Puts the caret before the question mark. Delivery of the held messages must not move it, so
    // that the letter typed afterwards lands there and completes the word.
    await field(page).press('ArrowLeft')
    await expect.poll(() => page.getByText('Отправляется…').count()).toBe(2)
    releaseRequests()
    await expect.poll(() => page.getByText('Отправляется…').count()).toBe(0)
    await page.keyboard.type('е')
    expect(await written()).toBe('Ты где?')

    const copied = page.waitForEvent('popup')
    // The new window shows the same chat. It must take over the draft, and must empty its field
    // when the first window sends the text.
    await page.evaluate(() => void window.open(location.href))
    const copy = await copied
    await expect.poll(() => field(copy).inputValue()).toBe('Ты где?')
    await field(page).press('Enter')
    await expect.poll(() => field(copy).inputValue()).toBe('')
    const sent = ['Привет!', 'Как дела?', 'Ты где?']
    // Turns the messages on the page into the known texts they contain, in page order. Other
    // messages give nothing, and a text that arrived twice would appear twice and fail the
    // comparison.
    const arrived = async () => {
      const messages = await page.getByRole('article').allInnerTexts()
      return messages.flatMap((message) => sent.filter((text) => message.includes(text)))
    }
    await expect.poll(arrived).toEqual(sent)
  },
)

journey(
  'an unsent message stays in its chat until it is sent or refused, and never arrives twice',
  async ({ page, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/net::ERR_FAILED/, /status of 503/)
    await signIn('mika')
    await open('/messages/nika')
    const sending = '**/users/nika/messages'
    const retry = page.getByRole('button', { name: 'Повторить' })
    const count = (text: string) => messageWith(page, text).count()

    // The server gets the message, but its response is lost.
    await page.route(sending, async (route) => {
      await route.fetch()
      await route.abort()
    })
    const reading = '**/me/messages/conversations/**'
    // The conversation can't be read either, so the page can't learn from it that the message has
    // arrived.
    await page.route(reading, (route) => route.abort())
    await sendMessage(page, 'Въезжаю')
    await retry.click()
    // The first repeat can't be confirmed while both routes are active, so the button has to come
    // back.
    await retry.waitFor()
    await page.unroute(reading)
    await page.unroute(sending)
    // With the routes gone the repeat is confirmed. The server already has the message, and it
    // must still appear just once.
    await retry.click()
    await retry.waitFor({ state: 'detached' })
    expect(await count('Въезжаю')).toBe(1)

    // Nothing releases these requests. The reload ends them, and both messages must come back as
    // unsent, each with a repeat button.
    await holdRequests(page, sending)
    // Six characters × 250 make 1500, so these are long messages.
    const long = 'Долго '.repeat(250)
    for (const text of [`Раз ${long}`, `Два ${long}`]) await sendMessage(page, text)
    await expect.poll(() => page.getByText('Отправляется…').count()).toBe(2)
    await page.reload()
    await page.unroute(sending)
    await expect.poll(() => retry.count()).toBe(2)
    await retry.first().click()
    await expect.poll(() => page.locator('.unsent').count()).toBe(1)
    // The message that is left is refused by the server, not lost on the way. It must therefore
    // leave the chat, and its text must return to the field.
    site.faults.add({ method: 'POST', path: '/users/nika/messages', status: 503, times: 1 })
    await retry.click()
    await expect.poll(() => page.locator('.unsent').count()).toBe(0)
    expect(await field(page).inputValue()).toMatch(/^Два Долго/)
    expect(await count('Раз Долго')).toBe(1)
  },
)

journey(
  'a draft is kept when its recipient changes their username',
  async ({ page, open, signIn, openAs, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    await signIn('mika')
    const { request } = (await openAs('nika')).context()
    // The message follows the new name, so it is already sent under that name and brings it to the
    // open page.
    const rename = async (username: string) => {
      await request.patch('/api/v1/users/me', { data: { username } })
      await request.post('/api/v1/users/mika/messages', { data: { body: `Я теперь ${username}` } })
    }
    await open('/messages/nika')
    await field(page).fill('Ты уже')
    await rename('nika_vesna')
    // Nobody navigates here: the address has to follow the new name by itself, and the draft has
    // to move along.
    await page.waitForURL('/messages/nika_vesna')
    await expect.poll(() => field(page).inputValue()).toBe('Ты уже')

    await open('/about')
    // The second change happens while the chat is open in the panel on another page, so here the
    // draft must survive without a change of address.
    await page.getByRole('button', { name: 'Открыть сообщения' }).click()
    await row(page, 'Ника').click()
    await messageWith(page, 'Я теперь nika_vesna').waitFor()
    await rename('nika_leto')
    await messageWith(page, 'Я теперь nika_leto').waitFor()
    expect(await field(page).inputValue()).toBe('Ты уже')
    await field(page).press('Enter')
    await messageWith(page, 'Ты уже').waitFor()
  },
)

journey(
  'new and older messages load without moving the visible ones',
  async ({ page, open, signIn, openAs }) => {
    await signIn('mika')
    // This stop puts an entry into the history before the chat. The last step of the test returns
    // to it.
    await open('/about')
    await open('/messages/aya_aya')
    await page.setViewportSize({ width: 390, height: 844 })
    const older = page.getByRole('button', { name: 'Предыдущие сообщения' })
    await older.waitFor({ state: 'attached' })
    // The on-screen keyboard takes a part of the screen.
    await page.setViewportSize({ width: 390, height: 480 })
    await expect.poll(() => isAtBottom(page)).toBe(true)
    expect(await field(page).isVisible()).toBe(true)

    await older.scrollIntoViewIfNeeded()
    // A handle stays with this very message. A locator would find a different first message as
    // soon as older ones are loaded above it.
    const first = await page.getByRole('article').first().elementHandle()
    const position = async () => (await first?.boundingBox())?.y ?? 0
    const before = await position()
    await older.click()
    await expect.poll(() => page.getByRole('article').count()).toBe(200)
    // Older messages add height above this one, so the list has to scroll by the same amount. Less
    // than 2 px of difference is accepted.
    expect(Math.abs((await position()) - before)).toBeLessThan(2)

    const { request } = (await openAs('aya_aya')).context()
    // The user is reading further up now, so a new message at the end must not pull the list down.
    await request.post('/api/v1/users/mika/messages', { data: { body: 'Кошка вышла\nна крышу' } })
    await messageWith(page, 'Кошка вышла').waitFor()
    expect(Math.abs((await position()) - before)).toBeLessThan(2)
    await older.click()
    // The button goes away once there is nothing older to load.
    await older.waitFor({ state: 'detached' })

    // The back arrow leaves the chat for good, however it was opened.
    const arrow = page.getByRole('button', { name: 'Вернуться к сообщениям' })
    // The unsent text must still be there when the chat is opened again from the list.
    await field(page).fill('Кошка')
    await arrow.click()
    await row(page, 'Ая').click()
    await page.waitForURL('/messages/aya_aya')
    expect(await field(page).inputValue()).toBe('Кошка')
    await arrow.click()
    await page.waitForURL('/messages')
    // The chat was left twice with the arrow. Going back from the list must skip it and reach the
    // page that was open before.
    await page.goBack()
    await page.waitForURL('/about')
  },
)

journey(
  'a user can be blocked and unblocked in the middle of a conversation',
  async ({ page, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 403/)
    await signIn('mika')
    await open('/messages/lev_v_teni')
    // The menu item and the button that confirms it have the same name, so the second one is
    // looked up inside the dialog. Waiting until the dialog is gone keeps it from covering the
    // next step.
    const choose = async (action: string) => {
      await page.getByRole('button', { name: 'Действия с чатом' }).click()
      await page.getByRole('menuitem', { name: action }).click()
      const dialog = page.getByRole('dialog')
      await dialog.getByRole('button', { name: action }).click()
      await dialog.waitFor({ state: 'detached' })
    }
    await choose('Заблокировать')
    await sendMessage(page, 'Лев?')
    await page.getByText('Нельзя отправить сообщение этому пользователю').waitFor()
    await choose('Разблокировать')
    // Unblocking lifts the block and nothing more: the same text is refused again, now because a
    // subscription is needed.
    await sendMessage(page, 'Лев?')
    await page.getByText('Личные сообщения доступны только после подписки').waitFor()

    // This also works in an empty chat.
    await page.request.post('/api/v1/users/chai_posle_polunochi/block')
    await open('/messages/chai_posle_polunochi')
    await choose('Разблокировать')
  },
)

journey('the global chat supports mentions and reports', async ({ page, open, signIn, openAs }) => {
  await signIn('mika')
  const nika = await openAs('nika')
  await nika.goto('/messages/channel/global')
  await open('/messages/channel/global')
  // The mention begins with a capital letter although the username has none. It must still become
  // a link and mark the message for her.
  await sendMessage(page, 'Свет не забыли? @Nika, это тебе')
  const called = messageWith(nika, 'Свет не забыли?')
  await called.getByRole('link', { name: '@Nika' }).waitFor()
  expect(await called.getAttribute('class')).toContain('marked')

  await called.click({ button: 'right' })
  // Each side has a single action: a reader can report the message, its author can delete it.
  await expect.poll(() => nika.getByRole('menuitem').allInnerTexts()).toEqual(['Пожаловаться'])
  await nika.getByRole('menuitem').click()
  await nika.locator('.toaster').getByText('Жалоба отправлена').waitFor()
  await messageWith(page, 'Свет не забыли?').click({ button: 'right' })
  await expect.poll(() => page.getByRole('menuitem').allInnerTexts()).toEqual(['Удалить'])
  await page.getByRole('menuitem').click()
  for (const reader of [nika, page]) {
    await messageWith(reader, 'Свет не забыли?').waitFor({ state: 'detached' })
  }

  // A handle keeps to this message, while the locator would move on to the new one that arrives
  // below.
  const last = await page.getByRole('article').last().elementHandle()
  await last?.click({ button: 'right' })
  await page.getByRole('menuitem').waitFor()
  const position = await last.boundingBox()
  await sendMessage(nika, 'Забыли. Горит с вечера')
  await messageWith(page, 'Горит с вечера').waitFor()
  expect(await page.getByRole('menuitem').count(), 'the message and its menu stay').toBe(1)
  // As long as the menu is open, the list must not scroll to the new message. It catches up after
  // Escape has closed the menu.
  expect(await last?.boundingBox()).toEqual(position)
  await page.keyboard.press('Escape')
  await expect.poll(() => isAtBottom(page)).toBe(true)

  // A long press on a link opens the menu and doesn't follow the link.
  const name = page.locator('.bubble .from a').last()
  const touch = await touchInput(page)
  await touch.hold(name, page.getByRole('menuitem'))
  // A press outside the menu only closes it.
  await touch.tap(name)
  await page.getByRole('menuitem').waitFor({ state: 'detached' })
  // The long press and the tap both hit a link to another page, so an unchanged address proves
  // that neither has followed it.
  expect(new URL(page.url()).pathname).toBe('/messages/channel/global')
})

journey(
  'opening a message’s menu replaces another one’s, even after new messages',
  async ({ page, open, signIn, openAs }) => {
    await signIn('mika')
    const { request } = (await openAs('aya_aya')).context()
    await open('/messages/aya_aya')
    // Four more lines make each message five lines tall, so a shift of the list is large enough to
    // notice.
    const lines = '\nи ещё строка'.repeat(4)
    for (const text of ['Раз', 'Два']) await sendMessage(page, text + lines)
    await expect.poll(() => page.locator('.unsent').count()).toBe(0)
    await expect.poll(() => isAtBottom(page)).toBe(true)

    const items = page.getByRole('menuitem')
    const touch = await touchInput(page)
    // The finger stays down while another message arrives and the menu opens. It is lifted only
    // after both.
    await touch.press(messageWith(page, 'Раз'))
    await request.post('/api/v1/users/mika/messages', { data: { body: `Три${lines}` } })
    await messageWith(page, 'Три').waitFor()
    await items.waitFor()
    await touch.letGo()
    const bubble = await messageWith(page, 'Раз').boundingBox()
    const menu = await page.getByRole('menu').boundingBox()
    // The top of the menu must lie within the height of its message. With the message at 300 and
    // 120 px tall, a menu at 360 gives a distance of 60, which passes.
    const distance = (menu?.y ?? 0) - (bubble?.y ?? 0)
    expect(distance, 'the message stays under the finger').toBeGreaterThan(0)
    expect(distance).toBeLessThan(bubble?.height ?? 0)
    // For a moment there are two menu items, as the old menu is still there when the new one
    // opens. After one of them has gone, the tap must delete the second message and not the first,
    // which shows whose menu is left.
    await touch.hold(messageWith(page, 'Два'), items.nth(1))
    await items.nth(1).waitFor({ state: 'detached' })
    await touch.tap(items)
    await messageWith(page, 'Два').waitFor({ state: 'detached' })
    await messageWith(page, 'Раз').waitFor()
    await expect.poll(() => isAtBottom(page)).toBe(true)

    // A list that is scrolling to a new message stops as soon as a long press begins.
    await sendMessage(page, 'И ещё много строк '.repeat(110))
    await expect.poll(() => page.locator('.unsent').count()).toBe(0)
    await expect.poll(() => isAtBottom(page)).toBe(true)
    await request.post('/api/v1/users/mika/messages', { data: { body: `Пять${lines}` } })
    await messageWith(page, 'Пять').waitFor()
    const list = page.locator('.chat-list')
    await touch.press(list)
    // The position is read right after the press and again when the menu is there. Equal values
    // mean that the list has stood still in between.
    const scrolled = await list.evaluate(({ scrollTop }) => scrollTop)
    await items.waitFor()
    expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBe(scrolled)
    await touch.letGo()
  },
)

journey(
  'in a busy chat messages keep arriving, and the field is soon enabled again after sending',
  async ({ page, open, signIn, openAs, site }) => {
    await signIn('mika')
    const { request } = (await openAs('nika')).context()
    await open('/messages/channel/global')
    const path = '/me/messages/global'
    // Answers on this path take a second, while a new message is sent every half second. The next
    // one is thus sent before the answer about the last has come, and the list must still move on.
    const recover = site.faults.add({ path, delay: 1000 })
    const sent: Promise<unknown>[] = []
    const talk = setInterval(() => {
      // The number is taken from the requests made so far, so the chapters run 1, 2, 3 without a
      // gap.
      const body = `Глава ${sent.length + 1} готова`
      sent.push(request.post(`/api/v1${path}`, { data: { body } }))
    }, 500)
    // Stops the timer even if a step fails. Clearing it a second time does no harm.
    onTestFinished(() => clearInterval(talk))
    await messageWith(page, 'Глава 3 готова').waitFor()
    await messageWith(page, 'Глава 9 готова').waitFor()

    // If the field waited for the list, it would stay disabled.
    recover()
    // Now just reading is slow, and by 15 seconds. The field has to become free after the answer
    // to the sent message, without waiting for the list.
    site.faults.add({ method: 'GET', path, delay: 15_000 })
    await sendMessage(page, 'Так держать')
    await messageWith(page, 'Так держать').waitFor()
    await expect.poll(() => field(page).inputValue()).toBe('')
    clearInterval(talk)
    // Waits for the posts that are still under way, so that none is cut off by the end of the
    // test.
    await Promise.all(sent)
  },
)

journey(
  'the position in the global chat is kept while reading older messages',
  async ({ page, open, signIn, openAs }) => {
    await signIn('mika')
    const { request } = (await openAs('nika')).context()
    const path = '/api/v1/me/messages/global'
    // Returns the id of the new message, which is needed to delete it later.
    const write = async (body: string) => {
      const reply = await request.post(path, { data: { body } })
      return ((await reply.json()) as { id: string }).id
    }
    await open('/messages/channel/global')
    await messageWith(page, 'Не надо').scrollIntoViewIfNeeded()
    // The position is measured on one fixed message, so it shows any shift caused by what is added
    // or removed elsewhere.
    const read = await messageWith(page, 'Обнимаю').elementHandle()
    const position = async () => (await read?.boundingBox())?.y ?? 0
    const before = await position()
    let mistaken = ''
    // The counter runs through 110 messages. The id of number 50 is kept, which has 60 newer ones
    // after it, so its deletion concerns a message well before the latest.
    for (let thirdMessage = 1; thirdMessage <= 110; thirdMessage += 1) {
      const id = await write(`Глава ${thirdMessage} готова`)
      if (thirdMessage === 50) mistaken = id
    }
    await messageWith(page, 'Глава 110 готова').waitFor()
    expect(Math.abs((await position()) - before)).toBeLessThan(2)

    // The server announces only the latest messages.
    await request.delete(`${path}/${mistaken}`)
    await messageWith(page, 'Глава 50 готова').waitFor({ state: 'detached' })
    expect(Math.abs((await position()) - before)).toBeLessThan(2)
  },
)

journey(
  'a message can be answered from any page, and the bell announces it',
  async ({ page, open, signIn, openAs }) => {
    await signIn('mika')
    const rin = await openAs('rin_s')
    await rin.goto('/messages/mika')
    await open('/about')
    const bell = page.getByRole('button', { name: 'Уведомления' })
    await expect.poll(() => bell.innerText()).toBe('3')
    await bell.click()
    const notices = page.getByRole('dialog', { name: 'Уведомления' })
    await notices.getByRole('link', { name: /Олег отправил вам сообщение/ }).waitFor()
    // Opening the panel is enough to clear the count.
    await expect.poll(() => bell.innerText()).toBe('')
    await notices.getByRole('link', { name: /опубликовал новый пост/ }).click()
    await page.waitForURL(/posts/)
    await notices.waitFor({ state: 'detached' })
    await page.goBack()
    await bell.click()
    await notices.getByRole('button', { name: 'Очистить' }).click()
    await notices.getByText('Уведомлений пока нет').waitFor()
    await page.keyboard.press('Escape')

    await sendMessage(rin, 'Ты где?')
    // The panel was emptied before, so the one new message gives a count of 1.
    await expect.poll(() => bell.innerText()).toBe('1')
    const corner = page.getByRole('button', { name: 'Открыть сообщения' })
    await expect.poll(() => corner.innerText()).toBe('6')
    await corner.click()
    await row(page, 'Рин Савельева').click()
    await messageWith(page, 'Ты где?').waitFor()
    // Reading the message in its chat must also clear the bell, without opening the notices.
    await expect.poll(() => bell.innerText()).toBe('')
    // Messages that arrive in an open chat never count as unread, not even briefly.
    const counts = await page.evaluateHandle(() => {
      const seen = new Set<string>()
      const look = () => {
        for (const count of document.querySelectorAll('.count')) seen.add(count.textContent ?? '')
      }
      const changes = { subtree: true, childList: true, characterData: true }
      // The observer runs inside the page and records the counts after changes to the document.
      // Polling from outside could miss a value that appears only for a moment.
      new MutationObserver(look).observe(document.body, changes)
      return seen
    })
    for (const text of ['Мика', 'Реклама кончилась', 'Начинаем']) {
      await sendMessage(rin, text)
      await messageWith(page, text).last().waitFor()
    }
    // The corner button showed 6 and opening this chat took it down by one. A 6 among the values
    // would mean that a message in the open chat was counted as unread for a while.
    expect(await counts.evaluate((seen) => [...seen])).toEqual(['5'])
    await sendMessage(page, 'Уже бегу')
    await messageWith(rin, 'Уже бегу').waitFor()

    // Following a link closes the panel; going back doesn't reopen it.
    const panel = page.getByRole('dialog', { name: 'Быстрый доступ к сообщениям' })
    await panel.getByRole('link', { name: 'Открыть профиль Рин Савельева' }).first().click()
    await page.waitForURL('/user/rin_s')
    await panel.waitFor({ state: 'detached' })
    await page.goBack()
    await corner.waitFor()
    expect(await panel.count()).toBe(0)
  },
)

journey(
  'a name with right-to-left characters doesn’t affect the text around it',
  async ({ page, open, signIn, openAs }) => {
    await signIn('mika')
    const { request } = (await openAs('nika')).context()
    // The name begins with U+202E, a control character that forces the text after it to run from
    // right to left.
    await request.patch('/api/v1/users/me', { data: { name: '\u202eТролль' } })
    await request.post('/api/v1/me/messages/global', { data: { body: '@mika, привет' } })
    await request.post(`/api/v1${postPath}/comments`, {
      data: { body: 'Привет', parent_comment_id: null },
    })
    // The pattern allows nothing before or after the name, so it matches only if the control
    // character is absent from the element's text.
    const name = page.locator('bdi', { hasText: /^Тролль$/ })

    await open(postPath)
    await name.last().waitFor()
    await open('/messages/channel/global')
    await name.last().waitFor()
    await page.getByRole('button', { name: 'Уведомления' }).click()
    // The link's label holds the name inside a sentence, and the words must still read in their
    // normal order.
    await page.getByRole('link', { name: 'Тролль упомянул вас в общем чате' }).waitFor()
  },
)
