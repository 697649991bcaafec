import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'
import { insideTelegram } from './support/native/telegram'

const start = chunkUrl('index.html')
const whoLooks = '/api/v1/users/me'

/** Records the page's API requests by path, so that the same request with other parameters counts as a duplicate. */
function noteQuestions(page: Page): string[] {
  const questions: string[] = []
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/api/') && request.method() === 'GET') questions.push(pathname)
  })
  return questions
}

const placesInHeader = (page: Page) =>
  page.evaluate(async () => {
    // Nothing is painted before the styles have loaded.
    await new Promise(requestAnimationFrame)
    await document.fonts.ready
    const parts = ['.home', '.search', 'nav button', '[aria-controls=mobile-navigation]']
    return Array.from(document.querySelectorAll(`header :is(${parts})`), (part) =>
      JSON.stringify(part.getBoundingClientRect()),
    )
  })

journey.for([
  ['/feed', 'Лента', '/api/v1/me/posts/feed', '.post[role=link]', 390],
  ['/messages', 'Сообщения', '/api/v1/me/messages/conversations', '.dialogue time', 1440],
  ['/my-list', 'Библиотека тайтлов', '/api/v1/animelist', '.collection img', 390],
  ['/my-list/main?tab=all', 'Все тайтлы', '/api/v1/animelist', 'main article .card-link', 1440],
] as const)(
  'the data of %s is rendered before any script runs, and each request is sent only once',
  async ([path, title, question, content, width], { page, site, signIn, expectedErrors }) => {
    // Once the realtime connection opens, the page refetches its data, which isn't tested here.
    site.faults.add({ path: '/me/realtime/ws-ticket', status: 503 })
    expectedErrors.push(/status of 503/)
    await signIn('mika')
    await page.setViewportSize({ width, height: 844 })
    const questions = noteQuestions(page)
    const releaseScripts = await holdRequests(page, `**${start}`)
    await page.goto(path, { waitUntil: 'commit' })
    await page.getByRole('heading', { level: 1, name: title }).waitFor()
    await expect.poll(() => questions).toEqual([whoLooks, question])
    const places = await placesInHeader(page)
    // The user is moving through the page by keyboard.
    const home = page.getByRole('banner').getByRole('link').first()
    await home.focus()

    releaseScripts()
    await page.locator(content).first().waitFor()
    expect(await home.and(page.locator(':focus')).count()).toBe(1)
    expect(questions.filter((one) => one === whoLooks || one === question)).toHaveLength(2)
    expect(await placesInHeader(page)).toEqual(places)
  },
)

journey(
  'keyboard focus stays on the same title even if the page had to load first',
  async ({ page }) => {
    const releaseScripts = await holdRequests(page, `**${start}`)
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
    const releaseScripts = await holdRequests(page, `**${start}`)
    const refused = page.waitForResponse(`**${whoLooks}`)
    await page.goto('/feed', { waitUntil: 'commit' })
    await (await refused).finished()
    const other = await context.newPage()
    await other.goto('/robots.txt')
    await signIn('mika')
    await other.evaluate(() =>
      new BroadcastChannel('vantik:auth-session').postMessage('session-changed'),
    )
    releaseScripts()
    await page.getByRole('button', { name: 'Меню профиля: Мика' }).waitFor()
  },
)

journey(
  'a phone loads scripts first, and further pictures once the page is scrolled',
  async ({ page }) => {
    let files: string[] = []
    page.on('request', (request) => files.push(request.url()))
    const asked = (name: string) => files.filter((file) => file.includes(name)).length
    await holdRequests(page, `**${start}`)
    await page.setViewportSize({ width: 390, height: 844 })
    for (const [path, name, onFirstScreen] of [
      ['/', '/poster', 3],
      ['/top', '/poster', 4],
      ['/anime/101', '/embed/', 0],
    ] as const) {
      // The previous page keeps sending requests until it is unloaded.
      await page.goto('about:blank')
      files = []
      await page.goto(path, { waitUntil: 'commit' })
      const poster = page.locator('main .poster img').first()
      await poster.evaluate(async (picture: HTMLImageElement) => {
        while (!picture.naturalWidth) await new Promise(requestAnimationFrame)
      })
      expect(asked(name)).toBe(onFirstScreen)
      await page.mouse.wheel(0, 10)
      await expect.poll(() => asked(name)).toBeGreaterThan(onFirstScreen)
    }
  },
)

journey('Telegram shows the page only after its own start', async ({ page, context }) => {
  const launch = await insideTelegram(context)
  const questions = noteQuestions(page)
  const releaseScripts = await holdRequests(page, `**${start}`)
  await page.goto(`/terms${launch}`, { waitUntil: 'commit' })
  const title = page.getByRole('heading', { level: 1, name: 'Пользовательское соглашение' })
  await title.waitFor({ state: 'hidden' })
  await page.locator('#root h1').waitFor({ state: 'attached' })
  expect(await title.count()).toBe(0)
  expect(questions).toEqual([])
  releaseScripts()
  await title.waitFor()
})

journey(
  'without server rendering, the page’s frame is visible until the page has loaded',
  async ({ page }) => {
    const file = await readFile(new URL('../dist/client/index.html', import.meta.url), 'utf8')
    await page.route('/themes', (route) =>
      route.fulfill({ body: file, contentType: 'text/html; charset=utf-8' }),
    )
    const releaseScripts = await holdRequests(page, `**${start}`)
    await page.goto('/themes', { waitUntil: 'commit' })
    await page.getByText('Загружаем страницу…').waitFor()
    const places = await placesInHeader(page)
    await page.getByRole('combobox', { name: /Поиск/ }).fill('лис')
    releaseScripts()
    await page.getByRole('heading', { level: 1, name: 'Аниме по темам' }).waitFor()
    expect(await placesInHeader(page)).toEqual(places)
    expect(await page.getByRole('combobox', { name: /Поиск/ }).inputValue()).toBe('лис')
  },
)
