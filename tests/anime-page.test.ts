/*
 * Follows the page of a title through opening it from a card, moving between titles, missing and
 * failing data, the trailer, and reading without scripts. Title 101 serves as the common example.
 * Where a journey has to control the data the browser receives, it opens the address with a query
 * string, holds a request or answers it through a route. Texts and document titles are compared in
 * Russian.
 */
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { journey } from './support/journey'

journey(
  'a guest opens a title from its card, visits a related one and goes back',
  { timeout: 90_000 },
  async ({ page, open }) => {
    const heading = page.getByRole('heading', { level: 1 })
    // Non-breaking spaces keep short words off the end of a line.
    const title = async () => (await heading.innerText()).replaceAll('\u00a0', ' ')
    await open('/trending')
    // The page shows the card's data until its own has loaded.
    const releaseDetails = await holdRequests(page, '**/api/v1/anime/101')
    await page.getByRole('link', { name: 'Прилив у красных ворот' }).click()
    // The text only has to be in the document, visible or not.
    await page.getByText('Загружаем аниме…').waitFor({ state: 'attached' })
    expect(await title()).toBe('Прилив у красных ворот')
    // Keeps the element itself, not a locator that would look it up again. If the picture were
    // replaced when the full data arrives, this element would be disconnected and the check after
    // the release would fail, as it would if no poster were found.
    const poster = await page.locator('.anime-head .poster img').elementHandle()
    releaseDetails()
    await page.getByText('Студия: ').waitFor()
    expect(await poster?.evaluate((image) => image.isConnected)).toBe(true)
    await expect
      .poll(() => page.title())
      .toMatch(/^Прилив у красных ворот \(\d+\) — смотреть аниме онлайн \| Vantik$/)

    const relative = page.getByRole('region', { name: 'Приквел' }).getByRole('article')
    const name = await relative.getByRole('heading').innerText()
    await relative.scrollIntoViewIfNeeded()
    // Remembered after the related card has come into view, because this is the position that
    // going back must restore.
    const scrolled = await page.evaluate(() => scrollY)
    await relative.getByRole('link', { name }).click({ position: { x: 80, y: 80 } })
    await expect.poll(title).toBe(name)
    expect(await page.evaluate(() => scrollY)).toBe(0)
    await page.goBack()
    await expect.poll(title).toBe('Прилив у красных ворот')
    // A precision of -1 accepts a difference of less than 5 pixels.
    await expect.poll(() => page.evaluate(() => scrollY)).toBeCloseTo(scrolled, -1)

    await page.getByRole('link', { name: 'Все похожие' }).click()
    await heading.getByText('Аниме, похожие на «Прилив у красных ворот»').waitFor()
    await page.getByRole('link', { name: 'Прилив у красных ворот', exact: true }).click()
    await page.waitForURL('/anime/101')
  },
)

journey(
  'the list of alternative names is collapsed again on every title',
  async ({ page, open }) => {
    await open('/anime/121')
    await page.getByRole('button', { name: 'и ещё 1' }).click()
    await page.getByRole('button', { name: 'Свернуть' }).waitFor()
    // A client-side link, so that the page stays mounted and only its title changes.
    await page.evaluate(() => {
      // pushState fires no event of its own, so popstate is dispatched by hand to make the page
      // read the new address.
      history.pushState({}, '', '/anime/101')
      dispatchEvent(new PopStateEvent('popstate', { state: {} }))
    })
    await page.getByRole('heading', { name: 'Прилив у красных ворот', exact: true }).waitFor()
    // Both entries belong to one document, so going back loads nothing anew. The button shows its
    // collapsed text only if the expanded state was dropped with the change of title.
    await page.goBack()
    await page.getByRole('button', { name: 'и ещё 1' }).waitFor()
  },
)

journey(
  'a missing title shows "not found", and one that fails to load can be retried',
  async ({ page, open, site, expectedErrors }) => {
    expectedErrors.push(/status of (404|503)/)
    // An id that isn't a number, an unknown id, and the similar lists of an unknown id and of
    // zero.
    for (const path of ['/anime/abc', '/anime/99999', '/anime/99999/similar', '/anime/0/similar']) {
      await open(path)
      await page.getByRole('heading', { name: 'Страница не найдена' }).waitFor()
      // The heading is the same for the four paths, but the document title isn't: /anime/abc gives
      // "Аниме не найдено | Vantik", and /anime/0/similar gives "Страница не найдена | Vantik".
      const title = path.endsWith('similar') ? 'Страница не найдена' : 'Аниме не найдено'
      await expect.poll(() => page.title(), { message: path }).toBe(`${title} | Vantik`)
    }
    // With a query string the page isn't rendered on the server, so the browser requests the data itself.
    const removeFault = site.faults.add({
      path: /^\/anime\/101/,
      status: 503,
      code: 'SERVICE_UNAVAILABLE',
    })
    // The fault's pattern has no end anchor, so it covers the similar list as well as the title
    // itself, and one fault serves both pages.
    await open('/anime/101/similar?from=friend')
    await page.getByRole('alert').getByText('Не удалось загрузить похожие аниме').waitFor()
    await open('/anime/101?from=friend')
    await page.getByRole('alert').getByText('Аниме недоступно').waitFor()
    expect(await page.title()).toBe('Аниме недоступно | Vantik')
    // Must come before the click, or the retry would meet the same fault.
    removeFault()
    await page.getByRole('button', { name: 'Повторить загрузку' }).click()
    await page.getByRole('heading', { name: 'Прилив у красных ворот', exact: true }).waitFor()
  },
)

journey('a trailer plays in an embedded player', async ({ page, open, site }) => {
  const asked: string[] = []
  // The player is replaced by a page with a single button, so its address can be recorded and no
  // video service is needed.
  await page.route('**/embed/**', async (route) => {
    asked.push(route.request().url())
    await route.fulfill({ contentType: 'text/html', body: '<button>Play</button>' })
  })
  await page.route('**/api/v1/anime/101', async (route) => {
    const response = await route.fetch()
    // The slash and the space test the escaping: "a/b c" has to become "a%2Fb%20c", since a bare
    // slash would split the id into two path segments.
    const trailer = { site: 'youtube', id: 'a/b c' }
    await route.fulfill({ response, json: { ...(await response.json()), trailer } })
  })
  // The query string makes the browser fetch the data itself. Data rendered by the server would
  // never pass through the route above.
  await open('/anime/101?from=friend')
  const frame = page.getByTitle('Трейлер')
  await frame.scrollIntoViewIfNeeded()
  await frame.contentFrame().getByRole('button', { name: 'Play' }).click()
  expect(asked.at(-1)).toBe(`${site.origin}/embed/a%2Fb%20c`)
})

journey('a title’s pages can be read without JavaScript', async ({ context, site }) => {
  // Scripts can only be switched off when a context is created, so this reader gets one of its
  // own, built on the same browser. It has to be closed here, and its addresses need the site's
  // origin.
  const reader = await context.browser()?.newContext({ javaScriptEnabled: false })
  if (!reader) throw new Error('No browser')
  const page = await reader.newPage()
  await page.goto(`${site.origin}/anime/101`)
  expect(await page.title()).toMatch(/^Прилив у красных ворот \(\d+\) — смотреть аниме онлайн/)
  expect(await page.locator('script[data-seo=page]').innerText()).toContain('"TVSeries"')
  await page.getByText('Раз в сто лет море отступает').waitFor()
  // The page's styles don't override those of the UI kit.
  expect(
    await page.locator('main .page').evaluate((main) => getComputedStyle(main).paddingLeft),
  ).toBe('24px')
  await page.getByRole('link', { name: 'Все похожие' }).click()
  expect(await page.title()).toMatch(/^Аниме, похожие на «Прилив у красных ворот»/)
  // The cards counted here must come from the server's HTML, as no script can add them.
  expect(await page.getByRole('article').count()).toBeGreaterThan(5)
  await reader.close()
})
