/*
 * Checks what a page shows and does before its start script has run, and that nothing jumps,
 * repeats or gets lost when it does. The journeys hold back the request for that script, look at
 * the page as it stands, then in most cases release it and compare. Navigation therefore waits for
 * "commit" only. Requests, header positions and keyboard focus recorded before the release are the
 * measure for the state after it.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'
import { insideTelegram } from './support/native/telegram'

/**
 * The script that index.html starts with. Its address is looked up in the build, so these journeys
 * need a built client.
 */
const startScript = chunkUrl('index.html')
const currentUser = '/api/v1/users/me'

/** Records the page's API requests by path, so that the same request with other parameters counts as a duplicate. */
function recordRequests(page: Page): string[] {
  const requests: string[] = []
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/api/') && request.method() === 'GET') requests.push(pathname)
  })
  return requests
}

/**
 * Measures the parts of the header in document order. The rectangles are turned into JSON strings,
 * so two measurements can be compared as plain lists and a shift of any part shows up as a
 * difference.
 */
const headerPositions = (page: Page) =>
  page.evaluate(async () => {
    // Nothing is painted before the styles have loaded.
    await new Promise(requestAnimationFrame)
    // A font that arrives late can change the width of the texts, and with it the positions.
    await document.fonts.ready
    // Inside the template the array is joined with commas, which gives a valid selector list for
    // :is().
    const parts = ['.home', '.search', 'nav button', '[aria-controls=mobile-navigation]']
    return Array.from(document.querySelectorAll(`header :is(${parts})`), (part) =>
      JSON.stringify(part.getBoundingClientRect()),
    )
  })

// Path, level-one heading, path of the data request, selector of content that appears after the
// start, and window width: 390 for a phone, 1440 for a desktop.
journey.for([
  ['/feed', 'Лента', '/api/v1/me/posts/feed', '.post[role=link]', 390],
  ['/messages', 'Сообщения', '/api/v1/me/messages/conversations', '.dialogue time', 1440],
  ['/my-list', 'Библиотека тайтлов', '/api/v1/animelist', '.collection img', 390],
  ['/my-list/main?tab=all', 'Все тайтлы', '/api/v1/animelist', 'main article .card-link', 1440],
] as const)(
  'the data of %s is rendered before any script runs, and each request is sent only once',
  async ([path, title, request, content, width], { page, site, signIn, expectedErrors }) => {
    // Once the realtime connection opens, the page refetches its data, which isn't tested here.
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 503 })
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    await page.setViewportSize({ width, height: 844 })
    // Must listen before the navigation, because the first requests leave while the page is still
    // loading.
    const requests = recordRequests(page)
    const releaseScripts = await holdRequests(page, `**${startScript}`)
    // The load event waits for the held script, so waiting for it here would never end.
    await page.goto(path, { waitUntil: 'commit' })
    await page.getByRole('heading', { level: 1, name: title }).waitFor()
    // Both requests go out while the start script is still held, the user first and then the
    // page's data.
    await expect.poll(() => requests).toEqual([currentUser, request])
    const positions = await headerPositions(page)
    // The user is moving through the page by keyboard.
    const home = page.getByRole('banner').getByRole('link').first()
    await home.focus()

    releaseScripts()
    await page.locator(content).first().waitFor()
    // Counts 1 only if the focused element is still the first link of the header, so the start
    // must neither drop nor move the focus.
    expect(await home.and(page.locator(':focus')).count()).toBe(1)
    // The started page may send other requests, which are left out. A third entry among these two
    // paths would mean that the early answer wasn't used.
    expect(requests.filter((one) => one === currentUser || one === request)).toHaveLength(2)
    expect(await headerPositions(page)).toEqual(positions)
  },
)

journey(
  'keyboard focus stays on the same title even if the page had to load first',
  async ({ page }) => {
    const releaseScripts = await holdRequests(page, `**${startScript}`)
    // The server renders the home page by its path alone.
    await page.goto('/?from=telegram', { waitUntil: 'commit' })
    const heading = page.getByRole('heading', { name: 'Топ аниме' })
    const shelf = page.locator('section').filter({ has: heading })
    const title = shelf.getByRole('article').nth(2).getByRole('link')
    // Lower shelves are laid out after the first paint and can't take the focus before.
    const isEntered = async () => {
      await title.focus()
      return title.and(page.locator(':focus')).count()
    }
    await expect.poll(isEntered).toBe(1)
    // Marks the element that came from the server. The last step waits for a focused link without
    // the mark, which proves that the page has drawn the link anew and passed the focus on to it.
    await title.evaluate((link) => link.classList.add('drawn-by-server'))
    releaseScripts()
    await title.and(page.locator(':focus:not(.drawn-by-server)')).waitFor()
  },
)

journey(
  'data loaded before hydration is discarded when another tab signs in',
  async ({ page, context, signIn, expectedErrors }) => {
    // A headed browser requests a default icon for pages that name none.
    expectedErrors.push(/favicon\.ico/)
    const releaseScripts = await holdRequests(page, `**${startScript}`)
    // Created before the navigation and awaited after it, so a quick answer can't be missed.
    const refused = page.waitForResponse(`**${currentUser}`)
    await page.goto('/feed', { waitUntil: 'commit' })
    // The answer for a signed-out visitor must have arrived completely before the session changes,
    // or there would be nothing outdated to discard.
    await (await refused).finished()
    const other = await context.newPage()
    // A broadcast reaches only pages of the same origin, and this address belongs to the site
    // without being one of its pages.
    await other.goto('/robots.txt')
    await signIn('mika')
    await other.evaluate(() =>
      new BroadcastChannel('vantik:auth-session').postMessage('session-changed'),
    )
    // The message was sent while the start script was held. The profile menu can appear only if
    // the page doesn't rely on the earlier answer.
    releaseScripts()
    await page.getByRole('button', { name: 'Меню профиля: Мика' }).waitFor()
  },
)

journey(
  'a phone loads scripts first, and further pictures once the page is scrolled',
  async ({ page }) => {
    let files: string[] = []
    page.on('request', (request) => files.push(request.url()))
    const requestCount = (name: string) => files.filter((file) => file.includes(name)).length
    // The scripts are never released, so the further pictures have to load without them.
    await holdRequests(page, `**${startScript}`)
    await page.setViewportSize({ width: 390, height: 844 })
    // Path, part of the address to count, and the number of such requests before scrolling. The
    // trailer's player is not requested at all until then.
    for (const [path, name, visibleCount] of [
      ['/', '/poster', 3],
      ['/top', '/poster', 4],
      ['/anime/101', '/embed/', 0],
    ] as const) {
      // The previous page keeps sending requests until it is unloaded.
      await page.goto('about:blank')
      // The listener adds to whatever list the variable holds, so a new list starts the count
      // again for this path.
      files = []
      await page.goto(path, { waitUntil: 'commit' })
      const poster = page.locator('main .poster img').first()
      // naturalWidth stays 0 until the picture has loaded.
      await poster.evaluate(async (picture: HTMLImageElement) => {
        while (!picture.naturalWidth) await new Promise(requestAnimationFrame)
      })
      expect(requestCount(name)).toBe(visibleCount)
      await page.mouse.wheel(0, 10)
      await expect.poll(() => requestCount(name)).toBeGreaterThan(visibleCount)
    }
  },
)

journey('Telegram shows the page only after its own start', async ({ page, context }) => {
  const launch = await insideTelegram(context)
  const requests = recordRequests(page)
  const releaseScripts = await holdRequests(page, `**${startScript}`)
  await page.goto(`/terms${launch}`, { waitUntil: 'commit' })
  const title = page.getByRole('heading', { level: 1, name: 'Пользовательское соглашение' })
  // This also passes while there is no heading yet, so the next step makes sure that it is in the
  // document. The role locator still finds none, because it skips hidden elements.
  await title.waitFor({ state: 'hidden' })
  await page.locator('#root h1').waitFor({ state: 'attached' })
  expect(await title.count()).toBe(0)
  expect(requests).toEqual([])
  releaseScripts()
  await title.waitFor()
})

journey(
  'without server rendering, the page’s frame is visible until the page has loaded',
  async ({ page }) => {
    // The built file as it is, without anything rendered into it. The route below serves it in
    // place of the server's answer.
    const file = await readFile(new URL('../dist/client/index.html', import.meta.url), 'utf8')
    await page.route('/themes', (route) =>
      route.fulfill({ body: file, contentType: 'text/html; charset=utf-8' }),
    )
    const releaseScripts = await holdRequests(page, `**${startScript}`)
    await page.goto('/themes', { waitUntil: 'commit' })
    await page.getByText('Загружаем страницу…').waitFor()
    const positions = await headerPositions(page)
    // Typed before the start, so the field has to keep its text when the page takes over.
    await page.getByRole('combobox', { name: /Поиск/ }).fill('лис')
    releaseScripts()
    await page.getByRole('heading', { level: 1, name: 'Аниме по темам' }).waitFor()
    expect(await headerPositions(page)).toEqual(positions)
    expect(await page.getByRole('combobox', { name: /Поиск/ }).inputValue()).toBe('лис')
  },
)
