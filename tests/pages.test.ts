import { readdirSync, readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { appRoutes, matchRoute } from '@/app/routes/route-table'
import { dismiss } from './support/actions/dismiss'
import { chunkUrl } from './support/built-chunks'
import { developmentJourney, journey, openPage } from './support/journey'
import { pageTitles } from './support/page-titles'

const addresses = Object.keys(pageTitles)

const fullTitle = (address: string) =>
  address === '/' ? pageTitles[address] : `${pageTitles[address]} | Vantik`

const problem = (page: Page) => page.getByRole('alert').getByText('Не удалось открыть страницу')

const aboutPage = chunkUrl('src/app/about/about-page.tsx')

const unhurried = { timeout: 180_000 }

/** Chromium may tell of rest only after a frame, and a page at rest draws none by itself. */
const comeToRest = (page: Page) =>
  page.evaluate(() => new Promise((rest) => requestAnimationFrame(() => requestIdleCallback(rest))))

const assets = new URL('../dist/client/assets/', import.meta.url)
const builtStyles = readdirSync(assets)
  .filter((file) => file.endsWith('.css'))
  .map((file) => readFileSync(new URL(file, assets), 'utf8'))
  .join('\n')

journey(
  'every address opens its page with its title',
  unhurried,
  async ({ page, open, expected }) => {
    const matches = addresses.map((address) => ({ address, route: matchRoute(address).route }))
    const shown = new Set(matches.map(({ route }) => route))
    expect(appRoutes.filter((route) => !shown.has(route)).map(({ path }) => path)).toEqual([])

    await open('/about')
    for (const address of addresses) {
      await page.evaluate((path) => {
        history.pushState(null, '', path)
        dispatchEvent(new PopStateEvent('popstate'))
      }, address)
      await page.waitForFunction((title) => document.title === title, fullTitle(address))
    }

    // Opened directly, one address for each page shows as much as all of them.
    expected.push(/status of 404.*(\/nowhere|\/posts\/[\w-]+)$/)
    const pages = new Map(matches.map(({ address, route }) => [route?.page, address]))
    for (const address of pages.values()) {
      await open(address)
      await page.getByRole('heading').first().waitFor()
      await expect.poll(() => page.title(), { message: address }).toBe(fullTitle(address))
    }
  },
)

journey(
  "every page fits its window when the browser's text is larger",
  unhurried,
  async ({ page, context, open, signIn, expected }) => {
    // Sizes are in rem: a style sheet that asks for the window's width in pixels gets the wrong answer.
    expect(builtStyles.match(/@media[^{]*\dpx[^{]*/g)).toBeNull()

    expected.push(/status of 404/)
    await signIn('sova')
    const browser = await context.newCDPSession(page)
    async function widthWith(text: number, width: number): Promise<number> {
      await page.setViewportSize({ width, height: 900 })
      await browser.send('Page.setFontSizes', { fontSizes: { standard: text } })
      return page.evaluate(() => document.documentElement.scrollWidth)
    }
    const widths: Record<string, number[]> = {}
    for (const address of addresses) {
      await open(address)
      // The game's frame doesn't always tell that it has what it asked for.
      if (!address.startsWith('/games/')) await page.waitForLoadState('networkidle', unhurried)
      widths[address] = [await widthWith(24, 768), await widthWith(32, 360)]
    }
    expect(widths).toEqual(Object.fromEntries(addresses.map((address) => [address, [768, 360]])))

    // The header is fixed: what it holds can be out of reach without making the page wider.
    await open('/about')
    const sections = page.getByRole('button', { name: 'Открыть разделы' })
    expect(await sections.evaluate((button) => button.getBoundingClientRect().right)).toBeLessThan(
      360,
    )
    // So can what a dialog holds.
    await open('/user/sova')
    await page.getByRole('button', { name: 'Изменить профиль' }).click()
    const cancel = page.getByRole('button', { name: 'Отмена' })
    expect(await cancel.evaluate((button) => button.getBoundingClientRect().left)).toBeGreaterThan(
      0,
    )
  },
)

developmentJourney(
  'the browser takes every page over as the server has drawn it',
  unhurried,
  async ({ context, expected }) => {
    expected.push(/status of 404/)
    const left = [...addresses]
    async function visit(): Promise<void> {
      const page = await context.newPage()
      for (let address = left.shift(); address; address = left.shift()) {
        await openPage(page, address)
        await page.getByRole('heading').first().waitFor()
      }
    }
    // What differs is a complaint of the console's, and fails the journey.
    await Promise.all(Array.from({ length: 4 }, visit))
  },
)

journey('a press on a link reads its page, and the click nothing more', async ({ page, open }) => {
  await open('/trending')
  const record = '/api/v1/anime/101'
  let readings = 0
  page.on('request', (request) => {
    if (new URL(request.url()).pathname === record) readings++
  })
  const reply = page.waitForResponse(`**${record}`)
  await page.getByRole('link', { name: 'Прилив у красных ворот' }).hover()
  await page.mouse.down()
  await (await reply).finished()
  await comeToRest(page)
  await page.mouse.up()
  await page.getByText('Студия: ').waitFor()
  expect(readings).toBe(1)
})

journey('a double click on a card opens its title and nothing there', async ({ page, open }) => {
  await open('/trending')
  await page.getByRole('link', { name: 'Прилив у красных ворот' }).click()
  await page.getByText('Студия: ').waitFor()
  await page.locator('main a[href^="/genre/"]').first().hover()
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.goBack()
  await page.waitForURL('/trending')
})

journey('a press on «Показать ещё» asks for the next page once', async ({ page, open }) => {
  await open('/trending')
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname === '/api/v1/anime/trending') asked.push(searchParams.get('page'))
  })
  const cards = page.locator('main article')
  const before = await cards.count()
  // Without a mouse: on its way there the list would go on by itself.
  const more = page.getByRole('link', { name: 'Показать ещё' })
  await more.dispatchEvent('pointerdown')
  await comeToRest(page)
  await more.dispatchEvent('click')
  // A click without a mouse is a key's: it leads on to what has come.
  await cards.nth(before).locator(':focus').waitFor()
  expect(asked).toEqual(['2'])
})

journey('a page that fails leaves the rest of the site alive', async ({ page, open, expected }) => {
  expected.push(/ERR_FAILED/, /Failed to fetch dynamically imported module/)
  await page.route(aboutPage, (route) => route.abort())
  await open('/about')
  await problem(page).waitFor()
  await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
  await page.getByRole('heading', { name: 'Сейчас в тренде' }).waitFor()

  await page.goBack()
  await problem(page).waitFor()
  await page.unroute(aboutPage)
  await page.getByRole('button', { name: 'Обновить страницу' }).click()
  await page.getByRole('heading', { name: 'О проекте Vantik' }).waitFor()
})

journey(
  'a page that is first opened without a network opens when it is back',
  async ({ page, context, open, expected }) => {
    expected.push(
      /Presence heartbeat failed/,
      /ERR_INTERNET_DISCONNECTED|ERR_FAILED/,
      /MissingScript/,
    )
    await open('/about')
    await page.evaluate(() => document.body.setAttribute('data-same-document', ''))
    const legal = page.getByRole('contentinfo')
    // A site that is down doesn't tell when it is up again.
    await page.route('**/assets/**', (route) => route.abort())
    await legal.getByRole('link', { name: 'Правообладателям' }).click()
    await problem(page).waitFor()
    await page.unroute('**/assets/**')
    await page.getByRole('button', { name: 'Обновить страницу' }).click()
    await page.getByRole('heading', { level: 1, name: 'Правообладателям' }).waitFor()

    // A network does, and for some seconds what has failed is asked for again.
    await context.setOffline(true)
    await legal.getByRole('link', { name: 'Приложение для Android' }).click()
    await problem(page).waitFor()
    await context.setOffline(false)
    await page.getByRole('heading', { level: 1, name: /Android/ }).waitFor()
    expect(await page.locator('body[data-same-document]').count()).toBe(1)
  },
)

journey(
  'a page whose script a release has replaced loads the document anew, once',
  async ({ page, open, expected }) => {
    expected.push(
      /status of 404/,
      /MissingScript|Failed to fetch dynamically imported module|Toast failed/,
    )
    await open('/about')
    const documents: string[] = []
    // On a slow machine a part of the first page that loads at rest may still have been missing.
    const startedOver = () => documents.filter((path) => path !== '/about')
    const legalPage = chunkUrl('src/app/about/legal/legal-page.tsx')
    let isMissing = (path: string) => path.endsWith('.js')
    await page.route('**', (route) => {
      const request = route.request()
      const { pathname } = new URL(request.url())
      if (request.isNavigationRequest()) {
        documents.push(pathname)
        // The new document brings the new scripts, all but one.
        isMissing = (path) => path === legalPage
      }
      return isMissing(pathname) ? route.fulfill({ status: 404 }) : route.continue()
    })
    const footer = page.getByRole('contentinfo')
    await footer.getByRole('link', { name: 'Приложение для Android' }).click()
    await page.getByRole('heading', { level: 1, name: /Android/ }).waitFor()
    expect(startedOver()).toEqual(['/download'])
    // Before that, the browser itself would follow the next link, to a document of its own.
    await page.locator('html[data-ready]').waitFor({ state: 'attached' })

    isMissing = (path) => path.endsWith('.js')
    await footer.getByRole('link', { name: 'Правообладателям' }).click()
    await problem(page).waitFor()
    expect(startedOver()).toEqual(['/download', '/copyright'])
    await page.goBack()
    await page.goBack()
    await page.getByRole('heading', { name: 'О проекте Vantik' }).waitFor()
  },
)

const welcome = 'a newcomer says who they are, is welcomed and goes on'
journey(welcome, async ({ page, site, open, signIn, expected }) => {
  expected.push(/status of 409/)
  await signIn('new')
  site.world.advance(86_400_000)
  await open('/feed?tab=posts#new')
  await page.waitForURL('/setup-profile')
  // Some pages can be read before.
  await open('/terms')
  expect(new URL(page.url()).pathname).toBe('/terms')
  await open('/setup-profile')

  const name = page.getByLabel('Имя', { exact: true })
  const username = page.getByLabel('Юзернейм')
  const submit = page.getByRole('button', { name: 'Продолжить' })
  await name.fill(' ')
  await page.getByText('Имя не может быть пустым').waitFor()
  await name.fill(' Новая Луна ')
  await username.fill('mika')
  const avatar = page.getByRole('button', { name: 'Изменить аватар' })
  await avatar.click()
  await page.getByRole('button', { name: 'Rare, вариант 1' }).click()
  // The closed dialog gives the focus back to its button.
  await avatar.and(page.locator(':focus')).waitFor()
  await username.press('Enter')
  await page.getByRole('alert').getByText('Это имя пользователя уже занято').waitFor()

  await page.locator('input:focus').fill('new_moon')
  expect(await page.getByRole('alert').count()).toBe(0)
  const [saving] = await Promise.all([page.waitForRequest(/users\/me$/), submit.click()])
  expect(saving.postDataJSON()).toEqual({
    name: 'Новая Луна',
    username: 'new_moon',
    avatar: { asset_id: expect.any(String) },
  })
  await page.waitForURL('/feed?tab=posts#new')
  await dismiss(page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' }))
  await page.getByRole('button', { name: 'Меню профиля: Новая Луна' }).waitFor()

  await open('/setup-profile')
  await page.waitForURL('/user/new_moon')
})

journey('only an administrator finds the panel', async ({ meet }) => {
  const panel = chunkUrl('src/admin/admin-page.tsx')
  const visitPanel = async (person: string, heading: string) => {
    const page = await meet(person)
    const requests: string[] = []
    page.on('request', (request) => requests.push(new URL(request.url()).pathname))
    await openPage(page, '/admin')
    await page.getByRole('heading', { name: heading }).waitFor()
    return { page, panelScripts: requests.filter((path) => path === panel) }
  }
  const viewer = await visitPanel('mika', 'Страница не найдена')
  expect(viewer.panelScripts).toEqual([])
  const administrator = await visitPanel('sova', 'Панель администратора')
  expect(administrator.panelScripts).toHaveLength(1)
  await administrator.page.waitForFunction(
    () => document.title === 'Панель администратора | Vantik',
  )
})
