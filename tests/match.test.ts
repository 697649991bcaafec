/*
 * Drives the match and swipe pages in a browser, with one or two signed-in users. Votes are made
 * by dragging, by key or by button, and a vote shows in the title of the current card, which
 * changes after it. The usual step is therefore to note the title, vote and poll until it differs.
 * Faults and dropped connections in between check that a refused choice leaves the card in place
 * and that a saved one isn't lost.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { journey, openPage } from './support/journey'

/**
 * Takes the last article, so one that stands earlier in the markup isn't mistaken for the current
 * card.
 */
const card = (page: Page) => page.getByRole('main').getByRole('article').last()
/**
 * Without the exact option a name would also match as a part of a longer one, in any letter case.
 */
const voteButton = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const titleOf = (page: Page) => card(page).getByRole('heading').innerText()

/** The number of cards in one round for two users. */
const roundSize = 12

/** Drags the card by this many pixels and releases it. */
async function drag(page: Page, pixels: number): Promise<void> {
  const { x, y } = (await card(page).boundingBox()) ?? expect.fail('no card')
  await page.mouse.move(x + 200, y + 200)
  await page.mouse.down()
  // The sign gives the direction: 150 ends at x + 350 and -150 at x + 50. The five steps make a
  // run of move events instead of one jump.
  await page.mouse.move(x + 200 + pixels, y + 210, { steps: 5 })
  await page.mouse.up()
}

journey(
  'two users find a title that both like, even if the connection drops',
  async ({ page, open, signIn, openAs, site, expectedErrors }) => {
    expectedErrors.push(/WebSocket connection/, /status of 409/)
    await signIn('mika')
    const friend = await openAs('rin_s')
    await open('/match')
    await page.getByRole('button', { name: 'Создать новую сессию' }).click()
    await page.getByText('Ожидаем подключения друга').waitFor()
    const code = await page.getByText(/^[A-Z0-9]{6}$/).innerText()

    // The code is shown in capitals but put into the link in lower case, so joining must not
    // depend on the case.
    await openPage(friend, `/match?code=${code.toLowerCase()}`)
    await friend.getByRole('button', { name: 'Войти' }).click()
    await page.getByText('Оба онлайн').waitFor()
    const title = await titleOf(page)
    expect(await titleOf(friend)).toBe(title)

    // A drag of 100 px must not count and one of 150 px must, so the threshold has to lie between
    // them.
    await drag(page, 100)
    expect(await titleOf(page), 'a short swipe is no vote').toBe(title)
    await drag(page, 150)
    await expect.poll(() => titleOf(page)).not.toBe(title)
    const second = await titleOf(page)

    // The first vote has already moved the card on. After the reconnection the second title must
    // still be in front, not the first one again.
    site.sockets.dropAll()
    await page.getByText('Не удалось подключиться').waitFor()
    await expect.poll(() => card(page).count()).toBe(1)
    expect(await titleOf(page), 'the vote was saved').toBe(second)

    // The friend hasn't voted yet and still has the first title. Liking it gives both users a like
    // for the same one, which makes the match.
    await voteButton(friend, 'Нравится').waitFor()
    await friend.keyboard.press('ArrowRight')
    const flash = (side: Page) => side.getByRole('heading', { name: 'Мэтч!' })
    // Both sides are awaited at once, because the heading goes away by itself and waiting in turn
    // could miss the second one.
    await Promise.all([page, friend].map((side) => flash(side).waitFor()))
    await flash(page).waitFor({ state: 'detached' })
    await page.getByText('1 мэтч').waitFor()

    // After a keyboard vote the focus stays where it is.
    await voteButton(page, 'Пропустить аниме').focus()
    await page.keyboard.press('Enter')
    await expect.poll(() => titleOf(page)).not.toBe(second)
    expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Пропуск')

    // No title shares anything with the matches so far: the catalog is used instead.
    await page.route('**/anime/explore', (route) =>
      route.fulfill({ json: { relations: [], recommendations: [] } }),
    )
    await page.emulateMedia({ reducedMotion: 'reduce' })
    // This user has already voted twice, so 12 more skips make 14 votes, two more than one round
    // holds.
    for (let skipped = 0; skipped < roundSize; skipped += 1) {
      const left = await titleOf(page)
      // The click waits until the last vote has been saved.
      await voteButton(page, 'Пропустить аниме').click()
      await expect.poll(() => titleOf(page)).not.toBe(left)
    }

    // Both finish at the same time: the later request is refused because the session is over, and still leads to the
    // results.
    site.faults.add({ path: /\/finish$/, status: 409, code: 'MATCH_SESSION_UNAVAILABLE', times: 1 })
    await page.getByRole('button', { name: 'Завершить' }).click()
    await page.getByText('Совпадений: 1.').waitFor()
    expect(await page.getByText('Сессия недоступна').count()).toBe(0)
    await friend.getByRole('button', { name: 'Завершить' }).click()
    for (const side of [page, friend]) await side.getByText('Совпадений: 1.').waitFor()
    await page.reload()
    await page.getByRole('link', { name: title }).click()
    await page.waitForURL(/\/anime\/\d+$/)
  },
)

journey(
  'a session opened offline starts once the connection is back',
  async ({ page, context, open, signIn, expectedErrors }) => {
    expectedErrors.push(/net::ERR/)
    await signIn('mika')
    await open('/match')
    await page.getByRole('button', { name: 'Создать новую сессию' }).click()
    const invitation = page.getByText('Ожидаем подключения друга')
    await invitation.waitFor()
    await page.getByRole('link', { name: 'Vantik' }).first().click()
    await page.waitForURL('/')
    const sessions = '**/match/sessions/*'
    await page.route(sessions, (route) => route.abort('internetdisconnected'))
    await page.goBack()
    await page.getByText('Не удалось подключиться').waitFor()
    await page.unroute(sessions)
    // Lifting the route alone gives the page no signal, so the connection is dropped and restored
    // to make the browser report it.
    await context.setOffline(true)
    await context.setOffline(false)
    await invitation.waitFor()
  },
)

journey(
  'the library can be filled by swiping and searching',
  async ({ page, open, signIn, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    const saved: unknown[] = []
    page.on('request', (request) => {
      // Collects the status of each attempt, including refused ones. That is why the list holds
      // the first skip twice: once for the failed request and once for the repeated drag.
      if (request.method() === 'POST' && request.url().endsWith('/animelist')) {
        saved.push(request.postDataJSON().status)
      }
    })
    await signIn('mika')
    await open('/swipe')
    const first = await titleOf(page)
    site.faults.add({ method: 'POST', path: '/animelist', status: 503, times: 1 })
    await drag(page, -150)
    await page.getByText('Не удалось сохранить выбор.').waitFor()
    expect(await titleOf(page)).toBe(first)
    await drag(page, -150)
    await expect.poll(() => titleOf(page)).not.toBe(first)
    const second = await titleOf(page)
    await voteButton(page, 'Планирую смотреть').click()
    await expect.poll(() => titleOf(page)).not.toBe(second)
    expect(saved).toEqual(['skipped', 'skipped', 'planned'])

    const field = page.getByLabel('Найти аниме для добавления').first()
    // The search is for the title on the current card, so adding it from the results must also
    // take that card away.
    const third = await titleOf(page)
    site.faults.add({ path: '/anime/search', status: 503, times: 1 })
    await field.fill(third)
    await voteButton(page, 'Повторить').click()
    const found = page.getByRole('option').filter({ has: page.getByText(third, { exact: true }) })
    await found.waitFor()
    // The button is gone while the search field keeps the focus: this key would add the card to the list.
    await page.keyboard.press('ArrowRight')
    await found.click()
    await page.getByRole('option', { name: 'Смотрю' }).click()
    // Titles in the list are no longer offered.
    await expect.poll(() => titleOf(page)).not.toBe(third)
    // Just one entry has been added since the last check, so the arrow key pressed in the search
    // field has saved nothing.
    expect(saved).toEqual(['skipped', 'skipped', 'planned', 'watching'])
    expect(await field.inputValue()).toBe('')
  },
)

journey('the card and its buttons fit small screens', async ({ page, open, signIn }) => {
  await signIn('mika')
  await open('/swipe')
  const last = voteButton(page, 'Смотрел')
  await last.waitFor()
  for (const [width, height] of [
    [320, 640],
    [320, 256],
    [568, 320],
    [844, 390],
  ] as const) {
    const size = `${width} × ${height}`
    await page.setViewportSize({ width, height })
    expect((await card(page).boundingBox())?.height, size).toBeGreaterThan(220)
    // The wheel scrolls what lies under the pointer, so the pointer is first put near the bottom
    // of the window.
    await page.mouse.move(width / 2, height - 10)
    await page.mouse.wheel(0, 1000)
    const isWhole = () =>
      last.evaluate((button) => {
        const { left, right, bottom } = button.getBoundingClientRect()
        return left >= 0 && right <= innerWidth && bottom <= innerHeight
      })
    // The wheel call doesn't wait for the scrolling to end, hence the polling.
    await expect.poll(isWhole, { message: size }).toBe(true)
  }
})
