/*
 * Walks through signing in and out with Google and Telegram, and through what becomes of the
 * session across tabs, blocked storage, failed checks and lost realtime connections. Several
 * journeys start recording request paths at a chosen moment, wait for a visible sign that the page
 * has reacted, and then assert which calls were made. Others add a fault, hold a request or drop
 * the sockets, and check how the page recovers. Waits for events are started before the action
 * that causes them, because an event that has already fired would be missed.
 */
import type { Page } from 'playwright-core'
import { expect, vi } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'
import { googleCallbackUrl } from './support/sign-in'

const profileMenu = (page: Page, name = 'Мика') =>
  page.getByRole('button', { name: `Меню профиля: ${name}` })
const pathOf = (url: string) => new URL(url).pathname
/**
 * Limited to the banner, so that a link with the same name in the page's content can't make the
 * locator ambiguous.
 */
const signInLink = (page: Page) => page.getByRole('banner').getByRole('link', { name: 'Войти' })

journey('signing in through Google returns to the previous page', async ({ page, open }) => {
  await open('/top?page=2')
  await signInLink(page).click()
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  // The first attempt is refused on purpose: the return address, with its query, has to outlive a
  // failed sign-in.
  await page.getByRole('link', { name: 'Отказаться' }).click()
  await page.getByRole('alert').getByText('Начните вход снова').waitFor()
  await page.getByRole('button', { name: 'Войти через Google' }).click()
  await page.getByRole('link', { name: 'Мика' }).click()
  await page.waitForURL('/top?page=2')
  await profileMenu(page).waitFor()

  // Somebody already signed in is sent straight on to the decoded address, /games.
  await open('/login?redirect=%2Fgames')
  await page.waitForURL('/games')
})

journey('a sign-in through Telegram survives a reload', async ({ page, context, open }) => {
  await open('/login')
  await page.getByRole('button', { name: 'Войти через Telegram' }).click()
  const botLink = page.getByRole('link', { name: 'Открыть Telegram' })
  const address = await botLink.getAttribute('href')
  await open('/top')
  // While the sign-in is pending, /top leads back to the login page.
  await page.waitForURL('/login')
  // The same address means that the pending sign-in was picked up again and no new one was
  // started.
  expect(await botLink.getAttribute('href')).toBe(address)

  const [bot] = await Promise.all([context.waitForEvent('page'), botLink.click()])
  await bot.getByRole('link', { name: 'Сова' }).click()
  await bot.getByText('Вернитесь на вкладку Vantik').waitFor()
  // Nothing was clicked in the first tab since the bot opened; it has to notice the confirmation
  // by itself.
  await profileMenu(page, 'Сова').waitFor()
  await page.waitForURL('/')
})

journey(
  'signing in through Telegram works without browser storage',
  async ({ page, context, open }) => {
    // An init script runs before the page's own scripts, so it must be added before the page is
    // opened.
    await page.addInitScript(() => {
      // The getter throws as soon as the property is read, so even a check whether sessionStorage
      // exists fails unless it is guarded.
      Object.defineProperty(window, 'sessionStorage', {
        get() {
          throw new DOMException('denied', 'SecurityError')
        },
      })
    })
    await open('/login')
    await page.getByRole('button', { name: 'Войти через Telegram' }).click()
    const link = page.getByRole('link', { name: 'Открыть Telegram' })
    const [bot] = await Promise.all([context.waitForEvent('page'), link.click()])
    await bot.getByRole('link', { name: 'Сова' }).click()
    await profileMenu(page, 'Сова').waitFor()
  },
)

journey(
  'with cookies blocked, videos play and the sign-in explains what it needs',
  async ({ page, open }) => {
    await page.addInitScript(() => {
      const deny = () => {
        throw new DOMException('denied', 'SecurityError')
      }
      for (const storage of ['localStorage', 'sessionStorage']) {
        Object.defineProperty(window, storage, { get: deny })
      }
      // Being async, the replacement returns a rejected promise instead of throwing at the call,
      // as callers of a promise-based method expect.
      LockManager.prototype.request = async () => deny()
      // Unlike storage, cookies fail silently here: writing does nothing and reading gives an
      // empty string.
      Object.defineProperty(document, 'cookie', { get: () => '', set: () => {} })
    })
    await open('/anime/101')
    await page.getByRole('button', { name: 'Начать просмотр' }).waitFor()
    await page.getByRole('button', { name: 'Альтернативная тема' }).click()
    // The button now offers the standard theme, so the switch worked although the choice can't be
    // stored.
    await page.getByRole('button', { name: 'Стандартная тема' }).waitFor()
    expect(await page.locator('[role=dialog], .toast').count()).toBe(0)
    await signInLink(page).click()
    await page.getByRole('alert').getByText('Разрешите cookie').waitFor()
    expect(await page.getByRole('button', { name: /^Войти через/ }).count()).toBe(0)
  },
)

/** Once its realtime connection opens, a tab refetches the user's data. */
const waitForRefresh = (tab: Page) =>
  tab.waitForEvent('websocket').then(() => tab.waitForResponse(/unread-count$/))

journey('all tabs share the sign-in state', async ({ page, context, signIn, expectedErrors }) => {
  const told = (text: string) => page.locator('.toaster').getByText(text)
  await signIn('mika')
  const other = await context.newPage()
  for (const tab of [page, other]) {
    // The wait starts before the navigation, since the connection may open while the page is still
    // loading.
    const refreshed = waitForRefresh(tab)
    await tab.goto('/messages')
    await refreshed
    // Requests left over from loading would otherwise land in the record that starts below.
    await tab.waitForLoadState('networkidle')
  }
  const asked: string[] = []
  // Listening on the context covers both tabs.
  context.on('request', (request) => asked.push(pathOf(request.url())))
  await profileMenu(page).click()
  await page.getByRole('menuitem', { name: 'Выйти' }).click()
  await signInLink(page).waitFor()
  await signInLink(other).waitFor()
  await other.waitForLoadState('networkidle')
  expect(asked.filter((path) => path.startsWith('/api/v1/me/'))).toEqual([])
  // The other tab changes its state without a toast.
  expect(await other.locator('[data-sonner-toast]').count()).toBe(0)

  await signIn('sova')
  // The new session was made outside the page, which is reloaded to pick it up.
  await page.reload()
  await profileMenu(page, 'Сова').waitFor()
  // The session expires. The next request that needs one notices it.
  expectedErrors.push(/status of 401/)
  // Removing the cookies ends the session without telling the page. The pageshow event below,
  // marked as a restore from the back/forward cache, makes it check.
  await context.clearCookies()
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))
  await signInLink(page).waitFor()
  await told('Сессия истекла').waitFor()
})

journey(
  'signing out stops all further requests, even right after sending something',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    // The quick messages load once the page is idle.
    const settled = [waitForRefresh(page), page.waitForResponse(/conversations$/)]
    await open('/feed')
    await Promise.all(settled)
    const heart = page.getByRole('button', { name: /Нравится/ }).first()
    // The release function isn't kept, so the like is still unanswered when the user signs out.
    await holdRequests(page, '**/like')
    const sent = page.waitForRequest(/\/like$/)
    await heart.click()
    await sent
    await profileMenu(page).click()
    // Recording starts after the like was sent, so a like in this list would be a repeat.
    const asked: string[] = []
    page.on('request', (request) => asked.push(`${request.method()} ${pathOf(request.url())}`))
    await page.getByRole('menuitem', { name: 'Выйти' }).click()
    await signInLink(page).waitFor()
    await page.waitForLoadState('networkidle')
    expect(asked.filter((call) => /posts|\/me\//.test(call))).toEqual([])
  },
)

journey(
  'a link with a foreign sign-in code changes nothing',
  async ({ page, openAs, signIn, open }) => {
    const stranger = await openAs('sova')
    // Takes the callback address with a code issued for the other person, without exchanging the
    // code.
    const { pathname, search } = await googleCallbackUrl(stranger.context(), 'sova')
    await open(pathname + search)
    await page.waitForURL('/login')
    await signIn('mika')
    // The same link is tried as a guest and then as a signed-in user, whose account must stay the
    // current one.
    await open(pathname + search)
    await page.waitForURL('/')
    await profileMenu(page).waitFor()

    const code = new URLSearchParams(search).get('code')
    // The code still works for its owner, so neither visit has used it up.
    const exchange = await stranger.request.post('/api/v1/auth/exchange', { data: { code } })
    expect(exchange.status()).toBe(200)
  },
)

journey(
  'a refused request checks the guest’s session only once',
  async ({ page, openAs, open, expectedErrors }) => {
    expectedErrors.push(/status of 401/)
    const owner = await openAs('chai_posle_polunochi')
    const made = await owner.request.post('/api/v1/customlists', { data: { name: 'Для себя' } })
    const asked: string[] = []
    page.on('request', (request) => asked.push(new URL(request.url()).pathname))
    await open(`/list/${(await made.json()).id}`)
    await page.getByText('Необходима авторизация').waitFor()
    await page.waitForLoadState('networkidle')
    // One check in total: the refusal of the list must not cause another.
    expect(asked.filter((path) => path === '/api/v1/users/me')).toHaveLength(1)
  },
)

journey(
  'the page stays visible while the session is checked, and actions wait',
  async ({ page, open, signIn }) => {
    const button = (label: string) => page.getByRole('button', { name: label })
    await signIn('mika')
    await open('/anime/101')
    await button('Начать просмотр').waitFor()
    // A handle stays bound to this very element, whereas a locator would also find a replacement.
    // That lets isConnected below tell whether the player was kept.
    const player = await page.locator('.player-sources').elementHandle()
    await button('Добавить в список').click()
    await button('Создать список').click()
    const name = page.getByRole('dialog').getByRole('textbox')
    await name.fill('На выходные')

    // The page is restored from the back/forward cache: another user may have signed in meanwhile.
    const releaseRequests = await holdRequests(page, '**/users/me')
    const answers: string[] = []
    // Responses are recorded because their order shows the waiting: with the check held, a list
    // created at once would be answered first.
    page.on('response', (response) => answers.push(pathOf(response.url())))
    const check = page.waitForRequest(/users\/me$/)
    const connected = page.waitForEvent('websocket')
    await page.evaluate(() =>
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })),
    )
    // Enter must come while the check is under way; otherwise there would be nothing to wait for.
    await check
    await name.press('Enter')
    releaseRequests()
    await page.getByRole('dialog').getByText('На выходные').waitFor()
    const order = answers.filter((path) => /customlists$|users\/me$/.test(path))
    // Later requests to either path are cut off; just the first two answers matter.
    expect(order.slice(0, 2)).toEqual(['/api/v1/users/me', '/api/v1/customlists'])
    expect(await player?.evaluate((element) => element.isConnected)).toBe(true)
    await connected
  },
)

journey('one unresponsive tab doesn’t block the others', async ({ page, context, signIn }) => {
  await signIn('mika')
  // The handler neither continues nor answers, so the check hangs. The route belongs to this page
  // and leaves the other tab alone.
  await page.route('**/users/me', () => {})
  const request = page.waitForRequest(/users\/me$/)
  await page.goto('/')
  // The second tab opens once the first is known to be stuck in its check.
  await request
  const other = await context.newPage()
  await other.goto('/')
  await profileMenu(other).waitFor()
  // Read without waiting, this confirms that the first tab is still stuck while the other one
  // works.
  expect(await profileMenu(page).count()).toBe(0)
  await page.unroute('**/users/me')
  await profileMenu(page).waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0)
})

journey(
  'a failed session check can be repeated',
  async ({ page, site, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 500/)
    await signIn('mika')
    // Without times the fault lasts until removeFault is called, so it covers both pages opened
    // below.
    const removeFault = site.faults.add({ path: '/users/me', status: 500 })
    await open('/terms')
    await page.getByRole('alert').getByText('Не удалось проверить вход').waitFor()
    await open('/')
    const dialog = page.getByRole('dialog', { name: 'Не удалось войти' })
    await dialog.waitFor()
    // Escape must not close this dialog: the retry button in it is clicked next.
    await page.keyboard.press('Escape')
    removeFault()
    await dialog.getByRole('button', { name: 'Повторить проверку' }).click()
    await profileMenu(page).waitFor()
    expect(await dialog.count()).toBe(0)
  },
)

journey(
  'the realtime connection is restored',
  async ({ page, site, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    await open('/')
    await profileMenu(page).waitFor()

    // A mailto link fires the events of leaving the page, although the page stays.
    await page.evaluate(() => location.assign('mailto:support@vantik.example'))
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 503, times: 1 })
    const notice = page.getByText('Нет соединения. Пробуем снова…')
    // A drop before the socket has opened would have no effect, so it is repeated until the notice
    // appears, for up to ten seconds.
    await vi.waitFor(async () => {
      site.sockets.dropAll()
      expect(await notice.count()).toBe(1)
    }, 10_000)
    // The ticket fault was good for one request, so the page reconnects without a click.
    await notice.waitFor({ state: 'detached' })

    // Refused permanently, and again right after the retry: the message must not disappear with the click.
    expectedErrors.push(/status of 403/)
    // This fault has no limit, so the retry is refused as well.
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 403 })
    site.sockets.dropAll()
    const refusal = page.getByText('Не удалось подключиться. Попробуйте ещё раз.')
    await refusal.waitFor()
    const repeated = page.waitForResponse(/ws-ticket/)
    await page.getByRole('button', { name: 'Повторить' }).click()
    await repeated
    // Leaves time for the page to handle the second refusal; checked at once, the message might be
    // about to disappear.
    await page.waitForTimeout(500)
    expect(await refusal.count()).toBe(1)
  },
)

journey('an unresponsive connection is replaced', async ({ page, site, open, signIn }) => {
  // The clock is replaced before the page opens, so that the page's timers run on it.
  await page.clock.install()
  await signIn('mika')
  const opened = page.waitForEvent('websocket')
  await open('/')
  const socket = await opened
  const tickets: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/ws-ticket')) tickets.push(request.url())
  })
  // A hidden tab sends a ping from time to time, and gets a response to each.
  for (const _ping of [1, 2, 3, 4]) {
    const pong = socket.waitForEvent('framereceived')
    // Skips ten minutes, so the four rounds cover forty.
    await page.clock.fastForward('10:00')
    await pong
  }
  // No new ticket was requested: an answered ping keeps the connection.
  expect(tickets).toEqual([])

  // From here on the sockets give no answers, though they aren't dropped.
  site.sockets.muteAll()
  const another = page.waitForEvent('websocket')
  await page.evaluate(() => dispatchEvent(new Event('online')))
  // Unlike a jump with fastForward, runFor fires the timers that fall due along the way, including
  // repeated ones.
  await page.clock.runFor(10_000)
  await another
  // Exactly one ticket means one replacement, not a series of attempts.
  expect(tickets).toHaveLength(1)
})
