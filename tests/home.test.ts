/*
 * Plays a visitor's way through the home page and the pages it leads to, while requests are slow,
 * fail or bring nothing. The tests take their page, site and sign-in from the arguments of
 * `journey` and find a shelf by its heading through `sectionOf`. Faults, held requests, listeners
 * and scripts are set up before the `open` that they concern, because a page that is already
 * loading would slip past them. Locators and `expect.poll` wait for a result; a bare `count()`
 * reads once, so it comes after a wait for the content.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

/** Also finds sections behind an open dialog. */
const sectionOf = (page: Page, name: string) =>
  page.locator('main section').filter({
    has: page.getByRole('heading', { name, exact: true, includeHidden: true }),
  })

journey('a guest reads the home page without JavaScript', async ({ context, site }) => {
  // `newPage` on the browser makes a context of its own, so the origin has to be given again;
  // closing this page closes that context too.
  const reader = await context
    .browser()
    ?.newPage({ baseURL: site.origin, javaScriptEnabled: false })
  if (!reader) throw new Error('The browser has gone')
  await reader.goto('/', { waitUntil: 'domcontentloaded' })
  const hero = reader.locator('.hero')
  const title = await hero.getByRole('heading').innerText()
  await hero.getByRole('img', { name: title }).waitFor()
  const trending = sectionOf(reader, 'Сейчас в тренде')
  // The shelf leaves out the title that the hero already shows. `count()` doesn't wait, which is
  // enough here: the parsed document has to hold all cards.
  expect(await trending.locator('article').count()).toBe(19)
  expect(await trending.getByRole('heading', { name: title, exact: true }).count()).toBe(0)
  // `isVisible()` is false for a hidden element and for a missing one, so either passes.
  expect(await reader.getByText('Продолжить просмотр').isVisible()).toBe(false)
  await trending.getByRole('link', { name: 'Все' }).click()
  await reader.waitForURL('/trending')
  await reader.close()
})

journey('a page left open over midnight updates to the new day', async ({ page, open }) => {
  // A minute before midnight in Moscow, the time zone of the test browser.
  await page.clock.install({ time: `${new Date().toISOString().slice(0, 10)}T20:59:00Z` })
  // The clock is installed before this, so that the page's dates and timers are controlled from
  // the start. 20:59 UTC is 23:59 in Moscow.
  await open('/')
  const firstDay = page.locator('.day-tabs button').first()
  const today = await firstDay.innerText()
  // Two minutes lead from 23:59 to 00:01 and fire the timers due on the way.
  await page.clock.runFor(120_000)
  await expect.poll(() => firstDay.innerText()).not.toBe(today)
})

journey('the home page fits a phone while it is loading', async ({ page, open }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  const releaseRequests = await holdRequests(page, '**/anime/trending*')
  // With a query string the browser requests all data itself.
  await open('/?from=friend')
  await page.getByRole('status', { name: 'Загрузка главного аниме' }).waitFor()
  // `scrollWidth` exceeds the window's 390 pixels as soon as something sticks out sideways. It is
  // measured before the requests are released, while the loading state is still shown.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390)
  releaseRequests()
  await page.getByRole('link', { name: 'Смотреть' }).waitFor()
})

journey(
  'a shelf that fails to load doesn’t affect the others',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    // Without `times` the fault lasts until `removeFault()`, which therefore has to run before the
    // retry is clicked.
    const removeFault = site.faults.add({
      path: '/anime/top',
      status: 503,
      code: 'SERVICE_UNAVAILABLE',
    })
    // With a query string the browser requests all data itself.
    await open('/?from=friend')
    const problem = page.getByRole('alert')
    await problem.getByText('Не удалось загрузить топ аниме').waitFor()
    await sectionOf(page, 'Сейчас в тренде').locator('article').first().waitFor()
    removeFault()
    await problem.getByRole('button', { name: 'Повторить' }).click()
    await expect.poll(() => sectionOf(page, 'Топ аниме').locator('article').count()).toBe(20)
  },
)

journey(
  'a title removed from "continue watching" stays away, and the page doesn’t shift',
  async ({ page, context, open, signIn, site, expectedErrors }) => {
    // Runs in each new document ahead of the page's own scripts. The sum is kept on the root
    // element, so it starts at zero with every load: after a stored 0.002, entries of 0.004 and
    // 0.01 make about 0.016. `buffered` also delivers shifts from before the observer existed.
    await context.addInitScript(() => {
      new PerformanceObserver((list) => {
        const moved = list.getEntries() as (PerformanceEntry & { value: number })[]
        const sum = Number(document.documentElement.dataset['moved'] ?? 0)
        const value = moved.reduce((total, entry) => total + entry.value, sum)
        document.documentElement.dataset['moved'] = String(value)
      }).observe({ type: 'layout-shift', buffered: true })
    })
    const moved = () => page.evaluate(() => Number(document.documentElement.dataset['moved'] ?? 0))
    const shelf = sectionOf(page, 'Продолжить просмотр')
    const cards = shelf.locator('article')
    await signIn('mika')
    await open('/')
    await cards.first().waitFor()
    // The title is read now because it names the button to press and has to be absent later.
    const [count, title] = [
      await cards.count(),
      await cards.first().getByRole('heading').innerText(),
    ]
    expect(await moved()).toBeLessThan(0.02)

    expectedErrors.push(/status of 503/)
    // `times: 1` fails only the first deletion, so the second click on the same button succeeds.
    // The method keeps the fault away from requests that read the history.
    site.faults.add({
      method: 'DELETE',
      path: /history/,
      status: 503,
      code: 'SERVICE_UNAVAILABLE',
      times: 1,
    })
    await shelf.getByRole('button', { name: `Удалить прогресс просмотра «${title}»` }).click()
    const request = page.getByRole('dialog')
    const confirm = request.getByRole('button', { name: 'Удалить прогресс' })
    await confirm.click()
    await page.locator('.toast').waitFor()
    // After the failure the card is still there and the dialog still open, ready for another
    // attempt.
    expect(await cards.count()).toBe(count)
    await confirm.click()
    await request.waitFor({ state: 'detached' })
    await expect.poll(() => cards.count()).toBe(count - 1)

    // The space is reserved from the first byte, so that nothing shifts.
    await open('/')
    await cards.first().waitFor()
    // The page was loaded anew, so a card hidden only in the browser's memory would be back by
    // now.
    expect(await cards.count()).toBe(count - 1)
    expect(await shelf.getByRole('heading', { name: title, exact: true }).count()).toBe(0)
    expect(await moved()).toBeLessThan(0.02)

    // Space for the user's buttons on a title's page is reserved too.
    await page.setViewportSize({ width: 390, height: 844 })
    // The window gets its phone size before this load, so the new document's sum holds only shifts
    // of its own layout at that width.
    await open('/anime/101')
    await page
      .getByRole('button', { name: /^Смотрю/ })
      .first()
      .waitFor()
    expect(await moved()).toBeLessThan(0.02)
  },
)

const restoration = 'going back restores the home page, even after signing in'
journey(restoration, async ({ page, open, signIn }) => {
  const top = sectionOf(page, 'Топ аниме')
  const day = page.locator('.day-tabs button').nth(2)
  const scrolled = () => top.locator('ul').evaluate(({ scrollLeft }) => scrollLeft)
  await open('/')
  // 9999 is more than the shelf can scroll; the browser stops at the end, and `end` is read back
  // instead of assumed. `instant` keeps that reading from falling into the middle of an animation.
  await top.locator('ul').evaluate((shelf) => shelf.scrollTo({ left: 9999, behavior: 'instant' }))
  const end = await scrolled()
  await day.click()
  const expectRestored = async () => {
    await expect.poll(() => day.getAttribute('aria-pressed')).toBe('true')
    await expect.poll(scrolled).toBe(end)
  }
  await page.reload()
  await expectRestored()

  await top.getByRole('article').last().getByRole('link').first().click()
  await page.waitForURL(/\/anime\/\d+$/)
  await signIn('nika')
  // Signing in and reloading leave nothing of the earlier document's memory, so the day and the
  // scroll position have to come from somewhere that outlives it.
  await page.reload()
  await page.getByRole('button', { name: /Меню профиля/ }).waitFor()
  // Holding the shelf's data makes the page come back before its cards exist. The scroll position
  // then has to be applied once they arrive, as an empty list can't be scrolled.
  const releaseRequests = await holdRequests(page, '**/anime/top?*')
  await page.goBack()
  await top.waitFor()
  releaseRequests()
  await expectRestored()
})

journey('picked titles lead to similar ones', async ({ page, open }) => {
  const asked: unknown[] = []
  page.on('request', (request) => {
    // `endsWith` leaves out addresses with a query string or a longer path.
    if (request.url().endsWith('/anime/recommendations')) asked.push(request.postDataJSON().ids)
  })
  await open('/recommendations')
  const field = page.getByRole('combobox', { name: 'Найти аниме для рекомендаций' })
  const searchResults = page
    .getByRole('listbox', { name: 'Аниме для рекомендаций' })
    .getByRole('option')
  // Waits for options before the arrow key, which needs one to move to. The closed list and the
  // empty field show that the choice is complete, so picks can follow one another.
  const pick = async (text: string) => {
    await field.fill(text)
    await searchResults.first().waitFor()
    await field.press('ArrowDown')
    await field.press('Enter')
    await searchResults.first().waitFor({ state: 'detached' })
    expect(await field.inputValue()).toBe('')
  }
  const cards = page.locator('main article')
  await pick('Снег для Аманэ')
  await pick('Лисий час')
  await page.getByText('Выбрано: 2 — рекомендации ниже').waitFor()
  await cards.first().waitFor()

  // Picked titles are no longer suggested.
  await field.fill('Снег для Аманэ')
  await page.getByText('Нет других результатов для этого запроса.').waitFor()
  await page.getByRole('button', { name: 'Убрать Лисий час' }).click()
  await page.getByText('Выбрано: 1 — рекомендации ниже').waitFor()
  await cards.first().waitFor()
  // Three selections cause two requests: [a], then [a, b]. Going back to [a] shows cards without
  // asking again, and the order of picking is kept.
  const [first, both] = asked as number[][]
  expect(first).toHaveLength(1)
  expect(both).toEqual([first?.[0], expect.any(Number)])
  expect(asked).toHaveLength(2)
})

journey(
  'changes on the home page appear on the title’s page and in the library',
  async ({ page, open, signIn }) => {
    await signIn('mika')
    await open('/')
    const unmarked = page.getByRole('button', { name: 'Отметить аниме', includeHidden: true })
    // The locator is evaluated anew at each use. Once the title is marked, this would find the
    // next unmarked card, so the title is read first and the link below is found by it.
    const card = sectionOf(page, 'Топ аниме').getByRole('article').filter({ has: unmarked }).first()
    const title = await card.getByRole('heading').innerText()
    await card.hover()
    await card.getByRole('button', { name: 'Отметить аниме' }).click()
    await page.getByRole('menuitem', { name: 'Смотрю', exact: true }).click()
    await page.getByRole('menu').waitFor({ state: 'detached' })

    await sectionOf(page, 'Топ аниме')
      .getByRole('link', { name: title, exact: true })
      .first()
      .click()
    await page.getByRole('heading', { level: 1, name: title }).waitFor()
    await page.getByRole('button', { name: 'Смотрю' }).first().waitFor()

    await open('/my-list/main')
    await page.getByRole('heading', { name: title, exact: true }).waitFor()
  },
)

journey('without recommendations their heading is hidden', async ({ page, open, signIn }) => {
  await signIn('mika')
  const heading = page.getByRole('heading', { name: 'Для вас' })
  await open('/')
  // Seeing the heading with ordinary data first gives its later absence a meaning.
  await heading.waitFor()
  await page.route('**/anime/recommendations/feed*', (route) => route.fulfill({ json: [] }))
  // Starts listening before the page is opened, or a quick response could be missed. A heading
  // that hasn't been drawn yet also counts as hidden, so the check has to wait for the answer.
  const answered = page.waitForResponse(/recommendations.feed/)
  await open('/')
  await answered
  await heading.waitFor({ state: 'hidden' })
})
