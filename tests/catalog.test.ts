/*
 * Covers the lists of the catalog: filters, loading further pages while scrolling, errors, and
 * above all the return to the same card after opening a title. openTitle supplies the reference
 * for these returns, the card's name and its distance from the top at the moment of the click.
 * After going back, a journey finds the card by its index again and compares both. Pages hold 24
 * cards, so an index above 23 also proves that later pages were restored.
 */
import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import { dismiss } from './support/actions/dismiss'
import { holdRequests } from './support/actions/hold-requests'
import { touchInput } from './support/actions/touch'
import { journey, openPage } from './support/journey'

/** Opens a card's title and returns the card's distance from the top of the window. */
async function openTitle(card: Locator) {
  const title = (await card.getByRole('heading').textContent()) ?? ''
  // Hovering scrolls the card into view if needed, so the click that follows doesn't have to move
  // the page.
  await card.hover()
  // The listener that records the position must exist before the click, which may be faster than another call.
  const press = await card.evaluateHandle((element) => ({
    position: new Promise<number>((resolve) => {
      const record = () => resolve(element.getBoundingClientRect().top)
      // In the capture phase the listener runs before handlers on the link, so the position is
      // read before the page can react to the click. It removes itself after one use.
      element.addEventListener('click', record, { capture: true, once: true })
    }),
  }))
  await card.getByRole('link', { name: title, exact: true }).click({ position: { x: 80, y: 80 } })
  // The promise is wrapped in an object because evaluateHandle waits for a promise it gets
  // directly, and this one settles only with the click. Here it is awaited at last.
  return { title, position: await press.evaluate(({ position }) => position) }
}

journey(
  'a guest filters a list, scrolls down, opens a title and returns to the same position',
  async ({ page, open }) => {
    const requests: string[] = []
    page.on('request', (request) => {
      // Splitting leaves a second part only for requests to the top list, and this part is the
      // query alone. For other addresses it is undefined and nothing is recorded.
      const [, list] = request.url().split('/api/v1/anime/top?')
      if (list) requests.push(list)
    })
    const filters = page.getByRole('button', { name: 'Фильтры' })
    await open('/top?page=4')
    await page.getByRole('link', { name: 'Предыдущая страница' }).waitFor()
    await filters.click()
    for (const choice of ['Драма', 'ТВ Сериал', 'Вышел']) {
      await page.getByRole('button', { name: choice }).click()
    }
    await page.getByRole('button', { name: 'Применить' }).click()
    // Applying filters drops page=4 from the address, and the links between pages disappear.
    await page.waitForURL('/top')
    await page.getByRole('navigation', { name: 'Страницы каталога' }).waitFor({ state: 'detached' })

    const cards = page.locator('main article')
    await expect.poll(() => requests.length).toBe(1)
    // Reaching the last card makes the list load its second page.
    await cards.last().scrollIntoViewIfNeeded()
    await expect.poll(() => cards.count()).toBeGreaterThan(24)
    expect(requests).toEqual([
      'page=1&per_page=24&genres=Drama&format=TV&status=FINISHED',
      'page=2&per_page=24&genres=Drama&format=TV&status=FINISHED',
    ])

    // The 28th card, so it lies on the second page of 24.
    const card = cards.nth(27)
    const { title, position } = await openTitle(card)
    await page.waitForURL(/\/anime\/\d+$/)
    // Installed only now, so that time can be moved forward for the second return.
    await page.clock.install()
    const goBack = async () => {
      await page.goBack()
      expect(await card.getByRole('heading').textContent()).toBe(title)
      // Accepts a difference of less than 5 pixels. It is polled because the position may be
      // restored a little after the card appears.
      await expect.poll(async () => (await card.boundingBox())?.y).toBeCloseTo(position, -1)
    }
    await goBack()
    // The first return must work from the data already loaded, without asking for either page
    // again.
    expect(requests).toHaveLength(2)
    await page.goForward()
    await page.waitForURL(/\/anime\/\d+$/)
    // Forty-five minutes on the title's page. This time only the card and its position are
    // checked, not the number of requests.
    await page.clock.fastForward('45:00')
    await goBack()
  },
)

journey('filters apply to one list and one visit', async ({ page, open }) => {
  const filters = page.getByRole('button', { name: 'Фильтры' })
  // The choice can only be read in the open dialog, so this opens it, looks at the button and
  // closes it again. It can therefore be called repeatedly between other steps.
  const isFiltered = async () => {
    await filters.click()
    const video = page.getByRole('dialog').getByRole('button', { name: 'Фильм' })
    const isPressed = (await video.getAttribute('aria-pressed')) === 'true'
    await dismiss(page.getByRole('dialog'))
    return isPressed
  }
  await open('/genre/Drama')
  await filters.click()
  await page.getByRole('button', { name: 'Фильм' }).click()
  await page.getByRole('button', { name: 'Применить' }).click()
  expect(await isFiltered()).toBe(true)

  await page.locator('main article').getByRole('link').first().click()
  // Leads to the same address by a link, which adds a new entry to the history instead of
  // returning to the old one.
  await page.getByRole('main').getByRole('link', { name: 'Драма', exact: true }).first().click()
  await page.waitForURL('/genre/Drama')
  expect(await isFiltered(), 'a new visit starts without filters').toBe(false)
  // The history now holds the genre, the title and the genre again. Two steps back lead to the
  // first visit, whose filters were set.
  await page.goBack()
  await page.waitForURL(/\/anime\//)
  await page.goBack()
  await page.waitForURL('/genre/Drama')
  expect(await isFiltered(), 'going back restores the filters').toBe(true)
  await open('/about')
  await open('/genre/Drama')
  expect(await isFiltered(), 'a typed address has no filters').toBe(false)
})

journey(
  'a list that fails to load shows an error and can be retried',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of 503/)
    const failure = { status: 503, code: 'SERVICE_UNAVAILABLE' } as const
    const problem = page.getByRole('alert')
    const cards = page.locator('main article')
    await open('/trending')
    // Added after the list has opened, so the first 24 cards are there and only the next page
    // fails.
    let removeFault = site.faults.add({ path: '/anime/trending', ...failure })
    await cards.last().scrollIntoViewIfNeeded()
    await problem.getByText('Не удалось загрузить следующую страницу').waitFor()
    expect(await cards.count()).toBe(24)
    removeFault()
    // The error stays visible while the page is being retried.
    const releaseRequests = await holdRequests(page, '**/anime/trending*')
    const retry = problem.getByRole('button', { name: 'Повторить' })
    await retry.scrollIntoViewIfNeeded()
    // The button must not move while the retry is running, so its place is compared before and
    // during the request.
    const position = await retry.boundingBox()
    await retry.click()
    await page.getByRole('button', { name: 'Повторить', disabled: true }).waitFor()
    expect(await retry.boundingBox()).toEqual(position)
    releaseRequests()
    await expect.poll(() => cards.count()).toBeGreaterThan(24)

    // The list is reached through a link on another page, so the browser requests it itself and
    // meets the fault.
    removeFault = site.faults.add({ path: '/anime/themes/magic', ...failure })
    await open('/themes')
    await page.getByRole('link', { name: 'Магия' }).click()
    await problem.getByText('Не удалось загрузить аниме').waitFor()
    removeFault()
    await problem.getByRole('button', { name: 'Повторить' }).click()
    await expect.poll(() => cards.count()).toBe(24)
  },
)

const restoration =
  'a list is restored after watching a video or reloading, but not for another user'
journey(restoration, async ({ page, open, signIn }) => {
  await signIn('mika')
  await page.clock.install()
  await open('/top')
  const cards = page.locator('main article')
  const pages = page.getByRole('navigation', { name: 'Страницы каталога' })
  await page.getByRole('button', { name: 'Фильтры' }).click()
  await page.getByRole('button', { name: 'ТВ Сериал' }).click()
  await page.getByRole('button', { name: 'Применить' }).click()
  await pages.waitFor({ state: 'detached' })
  // Scrolls to the end once with 24 cards and once with 48, which brings in the third page. The
  // card at index 50 lies on it.
  for (const length of [24, 48]) {
    await expect.poll(() => cards.count()).toBeGreaterThanOrEqual(length)
    await cards.last().scrollIntoViewIfNeeded()
  }
  const card = cards.nth(50)
  const { title, position } = await openTitle(card)
  await page.waitForURL(/\/anime\/\d+$/)
  // Two hours, as if a film had been watched in the meantime.
  await page.clock.fastForward('02:00:00')
  const expectPosition = async () => {
    await expect.poll(async () => (await card.boundingBox())?.y).toBeCloseTo(position, -1)
    expect(await card.getByRole('heading').textContent()).toBe(title)
  }
  await page.goBack()
  await expectPosition()
  // A reload empties the page's memory, so the filtered list, its length and the position have to
  // come from somewhere that outlives it.
  await page.reload()
  await expectPosition()

  // The user changes on the title's page, with the list one step back in the history.
  await page.goForward()
  await page.waitForURL(/\/anime\/\d+$/)
  const profileMenu = page.getByRole('button', { name: /Меню профиля/ })
  await profileMenu.click()
  await page.getByRole('menuitem', { name: 'Выйти' }).click()
  await profileMenu.waitFor({ state: 'detached' })
  // Changes the session behind the page's back. The page learns of it only from the message below.
  await signIn('nika')
  // As another tab announces it.
  await page.evaluate(() =>
    new BroadcastChannel('vantik:auth-session').postMessage('session-changed'),
  )
  await profileMenu.waitFor()
  await page.goBack()
  // These links were gone in the filtered list. Their return and the position 0 show that the
  // second user gets a fresh list.
  await pages.waitFor()
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

journey(
  'going back restores the position even if the page was still scrolling with momentum',
  async ({ page, open }) => {
    await page.setViewportSize({ width: 390, height: 844 })
    await open('/top')
    const card = page.locator('main article').nth(20)
    await card.scrollIntoViewIfNeeded()
    const { position } = await openTitle(card)
    await page.waitForURL(/\/anime\/\d+$/)
    const touch = await touchInput(page)
    const scrolled = () => page.evaluate(() => scrollY)
    await touch.fling()
    // Momentum scrolls further than the finger has moved.
    await expect.poll(scrolled).toBeGreaterThan(480)
    // Goes back while the page may still be moving, which is the point of this journey.
    await page.goBack()
    const currentPosition = async () => (await card.boundingBox())?.y
    await expect.poll(currentPosition).toBeCloseTo(position, -1)
    // The rest of the momentum doesn't scroll it away either.
    await page.evaluate(async () => {
      const nextLook = () => new Promise((scrolledBy) => setTimeout(scrolledBy, 500))
      // Waits until the page has come to rest. NaN equals nothing, so the loop runs at least once;
      // after that it compares the position with the one half a second earlier and ends when they
      // are equal.
      for (let seen = Number.NaN; seen !== scrollY; await nextLook()) seen = scrollY
    })
    expect(await currentPosition()).toBeCloseTo(position, -1)
  },
)

journey('scrolling during hydration keeps its position', async ({ page, open }) => {
  await open('/trending')
  const scrolled = () => page.evaluate(() => scrollY)
  // The wheel acts on what lies under the pointer, so the pointer is first moved over the page.
  await page.mouse.move(600, 400)
  await page.mouse.wheel(0, 900)
  await expect.poll(scrolled).toBe(900)
  // Without its scripts the reloaded page stays as the server rendered it, which gives time to
  // scroll before hydration.
  const releaseRequests = await holdRequests(page, '**/assets/*.js')
  await page.reload({ waitUntil: 'commit' })
  // The browser restores the position in the server-rendered page.
  await expect.poll(scrolled).toBeGreaterThan(0)
  // The restored position is measured, not assumed to be 900, because only the further 600 pixels
  // matter here.
  const found = await scrolled()
  await page.mouse.wheel(0, 600)
  await expect.poll(scrolled).toBe(found + 600)
  releaseRequests()
  await page.locator('html[data-ready]').waitFor({ state: 'attached' })
  // A late correction of the position would come after the page reports that it is ready, so this
  // gives it 200 ms to show itself.
  await page.evaluate(() => new Promise((later) => setTimeout(later, 200)))
  expect(await scrolled()).toBe(found + 600)
})

journey('going back restores the position in another time zone too', async ({ context, site }) => {
  // The time zone belongs to the context, so the traveller needs a separate one, which has to be
  // closed at the end.
  const traveller = await context.browser()?.newContext({ timezoneId: 'Asia/Tokyo' })
  if (!traveller) throw new Error('No browser')
  const page = await traveller.newPage()
  await openPage(page, `${site.origin}/about`)
  await page.evaluate(() => {
    // Opens the list from another page without loading a document, so the browser renders it in
    // its own time zone. pushState is silent, hence the popstate event.
    history.pushState(null, '', '/new-episodes')
    dispatchEvent(new PopStateEvent('popstate'))
  })
  const card = page.locator('main article').nth(60)
  const { title, position } = await openTitle(card)
  await page.waitForURL(/\/anime\/\d+$/)
  await page.goBack()
  await expect.poll(async () => (await card.boundingBox())?.y).toBeCloseTo(position, -1)
  expect(await card.getByRole('heading').textContent()).toBe(title)
  await traveller.close()
})

journey('a list grows on a phone without moving the scroll position', async ({ page, open }) => {
  await page.setViewportSize({ width: 390, height: 560 })
  for (const path of ['/top', '/new']) {
    await open(path)
    const releaseRequests = await holdRequests(page, `**/anime${path}?*`)
    const footer = page.getByRole('contentinfo')
    // True when the top edge of the footer lies above the bottom edge of the window.
    const isInView = () => footer.evaluate((end) => end.getBoundingClientRect().top < innerHeight)
    const goDown = () => page.evaluate(() => scrollTo(0, document.body.scrollHeight))
    // The held request keeps the next page away, so scrolling down can reach the footer. Scrolling
    // is repeated with each poll, in case the page has grown since the last attempt.
    await expect.poll(() => goDown().then(isInView)).toBe(true)
    const position = await page.evaluate(() => scrollY)
    releaseRequests()
    // The new cards push the footer out of view, while the scroll position has to stay exactly as
    // it was.
    await expect.poll(isInView).toBe(false)
    expect(await page.evaluate(() => scrollY)).toBe(position)
  }
})

journey('the catalog can be read without JavaScript', async ({ context, site }) => {
  const reader = await context.browser()?.newContext({ javaScriptEnabled: false })
  if (!reader) throw new Error('No browser')
  const page = await reader.newPage()
  const heading = page.getByRole('heading', { level: 1 })
  await page.goto(`${site.origin}/years`)
  await page.getByRole('link', { name: 'Аниме 2024 года' }).click()
  expect(await heading.innerText()).toBe('Аниме 2024 года')
  // Without scripts this is an ordinary link to the second page, so the address changes instead of
  // the list growing.
  await page.getByRole('link', { name: 'Показать ещё' }).click()
  expect(new URL(page.url()).search).toBe('?page=2')
  expect(await page.locator('main article').count()).toBeGreaterThan(2)
  await page.getByRole('link', { name: 'Предыдущая страница' }).waitFor()
  await reader.close()
})

journey(
  'an unknown list, or an unknown page of a list, is not found',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    // A page number with a leading zero, a page past the end, a genre the catalog doesn't offer,
    // and a year it doesn't cover.
    for (const path of ['/top?page=01', '/top?page=99', '/genre/Hentai', '/years/1500/leto']) {
      await open(path)
      await page.getByRole('heading', { name: 'Страница не найдена' }).waitFor()
      // Asks the server directly, because the ban on indexing has to be in the HTML itself and not
      // added by a script.
      expect(await (await page.request.get(path)).text()).toContain('noindex')
    }
    // A genre is also found by its Russian name.
    await open('/genre/Повседневность')
    await page.getByRole('heading', { name: 'Аниме в жанре «Повседневность»' }).waitFor()
  },
)
