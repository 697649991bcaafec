/*
 * Checks the site page by page: titles, layout with large fonts, hydration, loading through links,
 * failures of scripts, and access to pages that depend on the user. The broad tests take their
 * addresses from the table of titles, and the first of them compares that table with the app's
 * routes, so a new route without an address there fails. The others count requests or documents to
 * prove that something is loaded once, or not at all. Styles are read from the built client, so a
 * build must exist before these tests are loaded.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { appRoutes, matchRoute } from '@/app/routes/route-table'
import { dismiss } from './support/actions/dismiss'
import { chunkUrl } from './support/built-chunks'
import { developmentJourney, journey, openPage } from './support/journey'
import { pageTitles } from './support/page-titles'

const addresses = Object.keys(pageTitles)

/**
 * The home page has its title alone; '/about' gets its own title followed by ' | Vantik'.
 */
const fullTitle = (address: string) =>
  address === '/' ? pageTitles[address] : `${pageTitles[address]} | Vantik`

const pageError = (page: Page) => page.getByRole('alert').getByText('Не удалось открыть страницу')

const aboutPage = chunkUrl('src/app/about/about-page.tsx')

const slowTimeout = { timeout: 180_000 }

/** Chromium may report an idle callback only after a frame, and an idle page draws none by itself. */
const waitForIdle = (page: Page) =>
  page.evaluate(() => new Promise((rest) => requestAnimationFrame(() => requestIdleCallback(rest))))

/**
 * Read when the module loads: without the built assets folder, no test in it can start.
 */
const assetsFolder = new URL('../dist/client/assets/', import.meta.url)
const builtStyles = readdirSync(assetsFolder)
  .filter((file) => file.endsWith('.css'))
  .map((file) => readFileSync(new URL(file, assetsFolder), 'utf8'))
  .join('\n')

journey(
  'every address opens its page with its title',
  slowTimeout,
  async ({ page, open, expectedErrors }) => {
    const matches = addresses.map((address) => ({ address, route: matchRoute(address).route }))
    const shown = new Set(matches.map(({ route }) => route))
    // Lists the paths of routes that no address leads to, so a failure names what is missing from
    // the titles.
    expect(appRoutes.filter((route) => !shown.has(route)).map(({ path }) => path)).toEqual([])

    await open('/about')
    for (const address of addresses) {
      // Changes pages within one document, which is much quicker than loading each. pushState
      // fires no event of its own, so popstate is sent by hand to tell the router.
      await page.evaluate((path) => {
        history.pushState(null, '', path)
        dispatchEvent(new PopStateEvent('popstate'))
      }, address)
      await page.waitForFunction((title) => document.title === title, fullTitle(address))
    }

    // For pages that are opened directly, one address of each kind is enough.
    expectedErrors.push(/status of 404.*(\/nowhere|\/posts\/[\w-]+)$/)
    // Keyed by page, so a later address replaces an earlier one for the same page, and one address
    // per page remains. Addresses without a route share the key undefined, which keeps one of them
    // as well.
    const pages = new Map(matches.map(({ address, route }) => [route?.page, address]))
    for (const address of pages.values()) {
      await open(address)
      await page.getByRole('heading').first().waitFor()
      await expect.poll(() => page.title(), { message: address }).toBe(fullTitle(address))
    }
  },
)

journey(
  'every page fits its window with a larger font size',
  slowTimeout,
  async ({ page, context, open, signIn, expectedErrors }) => {
    // Sizes are in rem: a media query in pixels would ignore the browser's font size.
    expect(builtStyles.match(/@media[^{]*\dpx[^{]*/g)).toBeNull()

    expectedErrors.push(/status of 404/)
    await signIn('sova')
    const browser = await context.newCDPSession(page)
    // Returns the width of the content, which equals the window's width when it fits and exceeds
    // it when something sticks out.
    async function widthWith(text: number, width: number): Promise<number> {
      await page.setViewportSize({ width, height: 900 })
      await browser.send('Page.setFontSizes', { fontSizes: { standard: text } })
      return page.evaluate(() => document.documentElement.scrollWidth)
    }
    const widths: Record<string, number[]> = {}
    for (const address of addresses) {
      await open(address)
      // The game's frame doesn't always fire the events for requests that have finished.
      if (!address.startsWith('/games/')) await page.waitForLoadState('networkidle', slowTimeout)
      // With 24 px text, a window of 768 px is 32 rem wide; with 32 px text, one of 360 px is
      // 11.25 rem. The second call leaves its size and font in place for the checks after the
      // loop.
      widths[address] = [await widthWith(24, 768), await widthWith(32, 360)]
    }
    // Compared in one go, so a failure shows each address that is too wide and not just the first.
    expect(widths).toEqual(Object.fromEntries(addresses.map((address) => [address, [768, 360]])))

    // The header is fixed: its content can be out of reach without widening the page.
    await open('/about')
    // Still at 360 px with the largest font, so a right edge of 360 or more would put the button
    // outside the window.
    const sections = page.getByRole('button', { name: 'Открыть разделы' })
    expect(await sections.evaluate((button) => button.getBoundingClientRect().right)).toBeLessThan(
      360,
    )
    // The same is true of a dialog.
    await open('/user/sova')
    await page.getByRole('button', { name: 'Изменить профиль' }).click()
    const cancel = page.getByRole('button', { name: 'Отмена' })
    expect(await cancel.evaluate((button) => button.getBoundingClientRect().left)).toBeGreaterThan(
      0,
    )
  },
)

developmentJourney(
  'every page hydrates without changes',
  slowTimeout,
  async ({ context, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    // One queue for the four visitors. Taking an address is synchronous, so no two of them get the
    // same one, and each stops when the queue is empty.
    const left = [...addresses]
    async function visit(): Promise<void> {
      const page = await context.newPage()
      for (let address = left.shift(); address; address = left.shift()) {
        await openPage(page, address)
        await page.getByRole('heading').first().waitFor()
      }
    }
    // Hydration mismatches appear in the console and fail the test.
    await Promise.all(Array.from({ length: 4 }, visit))
  },
)

journey(
  'pressing a link loads its page, and the click sends no further request',
  async ({ page, open }) => {
    await open('/trending')
    const record = '/api/v1/anime/101'
    let contentRequests = 0
    page.on('request', (request) => {
      if (new URL(request.url()).pathname === record) contentRequests++
    })
    // Waiting begins before the mouse moves, as the response may come before the button is
    // released.
    const reply = page.waitForResponse(`**${record}`)
    await page.getByRole('link', { name: 'Прилив у красных ворот' }).hover()
    await page.mouse.down()
    // The whole response has to arrive between press and release. The click then finds the data
    // ready, and a second request would show in the count.
    await (await reply).finished()
    await waitForIdle(page)
    await page.mouse.up()
    await page.getByText('Студия: ').waitFor()
    expect(contentRequests).toBe(1)
  },
)

journey('double-clicking a card opens its title and no link there', async ({ page, open }) => {
  await open('/trending')
  await page.getByRole('link', { name: 'Прилив у красных ворот' }).click()
  await page.getByText('Студия: ').waitFor()
  // Puts the pointer on a genre link, where the second press of a double-click could land once the
  // title has opened.
  await page.locator('main a[href^="/genre/"]').first().hover()
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  // One step back reaches the list only if that press opened nothing. Had it followed the link,
  // this would lead to the title instead.
  await page.goBack()
  await page.waitForURL('/trending')
})

journey('pressing «Показать ещё» requests the next page once', async ({ page, open }) => {
  await open('/trending')
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname === '/api/v1/anime/trending') asked.push(searchParams.get('page'))
  })
  const cards = page.locator('main article')
  const before = await cards.count()
  // Without the mouse: moving it there would scroll, and load the next page by itself.
  const more = page.getByRole('link', { name: 'Показать ещё' })
  await more.dispatchEvent('pointerdown')
  await waitForIdle(page)
  // The pause after pointerdown gives a request started by the press time to go out, so a second
  // one from the click would be recorded.
  await more.dispatchEvent('click')
  // A click without a pointer comes from the keyboard: the focus moves to the new items.
  await cards.nth(before).locator(':focus').waitFor()
  expect(asked).toEqual(['2'])
})

journey(
  'a page that fails doesn’t affect the rest of the site',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/ERR_FAILED/, /Failed to fetch dynamically imported module/)
    await page.route(aboutPage, (route) => route.abort())
    await open('/about')
    await pageError(page).waitFor()
    await page.getByRole('banner').getByRole('link', { name: 'Vantik' }).click()
    await page.getByRole('heading', { name: 'Сейчас в тренде' }).waitFor()

    // Going back meets the same error, as the script is still blocked. Only after the route is
    // removed can the button reload the page.
    await page.goBack()
    await pageError(page).waitFor()
    await page.unroute(aboutPage)
    await page.getByRole('button', { name: 'Обновить страницу' }).click()
    await page.getByRole('heading', { name: 'О проекте Vantik' }).waitFor()
  },
)

journey(
  'a page that was first opened offline loads when the connection is back',
  async ({ page, context, open, expectedErrors }) => {
    expectedErrors.push(
      /Presence heartbeat failed/,
      /ERR_INTERNET_DISCONNECTED|ERR_FAILED/,
      /MissingScript/,
    )
    await open('/about')
    // The mark lives in this document alone and is lost on a full load. Finding it at the end
    // proves that both recoveries happened without one.
    await page.evaluate(() => document.body.setAttribute('data-same-document', ''))
    const legal = page.getByRole('contentinfo')
    // A server that is down doesn't announce its return.
    await page.route('**/assets/**', (route) => route.abort())
    await legal.getByRole('link', { name: 'Правообладателям' }).click()
    await pageError(page).waitFor()
    await page.unroute('**/assets/**')
    // The browser has stayed online here, so no event would prompt another attempt: the user has
    // to press the button.
    await page.getByRole('button', { name: 'Обновить страницу' }).click()
    await page.getByRole('heading', { level: 1, name: 'Правообладателям' }).waitFor()

    // A network does: failed requests are then retried for some seconds.
    await context.setOffline(true)
    await legal.getByRole('link', { name: 'Приложение для Android' }).click()
    await pageError(page).waitFor()
    await context.setOffline(false)
    await page.getByRole('heading', { level: 1, name: /Android/ }).waitFor()
    expect(await page.locator('body[data-same-document]').count()).toBe(1)
  },
)

journey(
  'a page whose script was replaced by a release reloads once',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(
      /status of 404/,
      /MissingScript|Failed to fetch dynamically imported module|Toast failed/,
    )
    await open('/about')
    const documents: string[] = []
    // On a slow machine a part of the first page that loads when idle may still have been missing.
    const startedOver = () => documents.filter((path) => path !== '/about')
    const legalPage = chunkUrl('src/app/about/legal/legal-page.tsx')
    // Starts with all scripts missing, as if a release had removed them. The first navigation
    // narrows this to the one script of the legal page, so the new document can work.
    let isMissing = (path: string) => path.endsWith('.js')
    await page.route('**', (route) => {
      const request = route.request()
      const { pathname } = new URL(request.url())
      if (request.isNavigationRequest()) {
        documents.push(pathname)
        // The new document loads the new scripts, all but one.
        isMissing = (path) => path === legalPage
      }
      return isMissing(pathname) ? route.fulfill({ status: 404 }) : route.continue()
    })
    const footer = page.getByRole('contentinfo')
    await footer.getByRole('link', { name: 'Приложение для Android' }).click()
    await page.getByRole('heading', { level: 1, name: /Android/ }).waitFor()
    // The click was turned into a full load of the address it led to, and that happened once.
    expect(startedOver()).toEqual(['/download'])
    // Before that, the browser itself would follow the link and load a new document.
    await page.locator('html[data-ready]').waitFor({ state: 'attached' })

    // Scripts go missing again until the next document, whose own legal script is still absent.
    // The page must then show the error, since another reload would only repeat the failure; the
    // list of documents shows that it stopped after one.
    isMissing = (path) => path.endsWith('.js')
    await footer.getByRole('link', { name: 'Правообладателям' }).click()
    await pageError(page).waitFor()
    expect(startedOver()).toEqual(['/download', '/copyright'])
    await page.goBack()
    await page.goBack()
    await page.getByRole('heading', { name: 'О проекте Vantik' }).waitFor()
  },
)

const setup = 'a newcomer says who they are, is welcomed and goes on'
journey(setup, async ({ page, site, open, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 409/)
  await signIn('new')
  site.world.advance(86_400_000)
  // The query and the fragment must survive the detour through the setup, as the check after
  // saving shows.
  await open('/feed?tab=posts#new')
  await page.waitForURL('/setup-profile')
  // Some pages work without scripts.
  await open('/terms')
  expect(new URL(page.url()).pathname).toBe('/terms')
  await open('/setup-profile')

  const name = page.getByLabel('Имя', { exact: true })
  const username = page.getByLabel('Юзернейм')
  const submit = page.getByRole('button', { name: 'Продолжить' })
  // A name made of spaces counts as empty. The next one keeps its inner space and loses the outer
  // ones, as the saved data shows.
  await name.fill(' ')
  await page.getByText('Имя не может быть пустым').waitFor()
  await name.fill(' Новая Луна ')
  // This name is taken, so the server answers with the expected 409 when the form is sent.
  await username.fill('mika')
  const avatar = page.getByRole('button', { name: 'Изменить аватар' })
  await avatar.click()
  await page.getByRole('button', { name: 'Rare, вариант 1' }).click()
  // The closed dialog returns the focus to its button.
  await avatar.and(page.locator(':focus')).waitFor()
  await username.press('Enter')
  await page.getByRole('alert').getByText('Это имя пользователя уже занято').waitFor()

  // Finds a field only if the refusal has moved the focus to an input. Typing there also has to
  // clear the old message.
  await page.locator('input:focus').fill('new_moon')
  expect(await page.getByRole('alert').count()).toBe(0)
  // The request is awaited together with the click, so it can't slip by before anyone listens.
  const [saving] = await Promise.all([page.waitForRequest(/users\/me$/), submit.click()])
  expect(saving.postDataJSON()).toEqual({
    name: 'Новая Луна',
    username: 'new_moon',
    avatar: { asset_id: expect.any(String) },
  })
  await page.waitForURL('/feed?tab=posts#new')
  await dismiss(page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' }))
  await page.getByRole('button', { name: 'Меню профиля: Новая Луна' }).waitFor()

  // With the profile complete, the setup has nothing more to ask and leads to the user's own page.
  await open('/setup-profile')
  await page.waitForURL('/user/new_moon')
})

journey('only administrators can open the admin panel', async ({ openAs }) => {
  const panel = chunkUrl('src/admin/admin-page.tsx')
  const visitPanel = async (person: string, heading: string) => {
    const page = await openAs(person)
    const requests: string[] = []
    // Listening starts before the page is opened, so its very first scripts are counted too.
    page.on('request', (request) => requests.push(new URL(request.url()).pathname))
    await openPage(page, '/admin')
    await page.getByRole('heading', { name: heading }).waitFor()
    return { page, panelScripts: requests.filter((path) => path === panel) }
  }
  const viewer = await visitPanel('mika', 'Страница не найдена')
  // Other users see the usual page for a wrong address, and their browser doesn't even request the
  // panel's script.
  expect(viewer.panelScripts).toEqual([])
  const administrator = await visitPanel('sova', 'Панель администратора')
  expect(administrator.panelScripts).toHaveLength(1)
  await administrator.page.waitForFunction(
    () => document.title === 'Панель администратора | Vantik',
  )
})
