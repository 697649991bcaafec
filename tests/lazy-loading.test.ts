/*
 * Checks in a browser that pages cope with the loss of their scripts, which the tests cause by
 * refusing script requests. Most journeys open a page, wait until it has what it needs, take the
 * scripts away and then do something that calls for a new one. Depending on the case they expect a
 * toast that asks for a reload, a reload without asking, or no reload at all. Scripts that have
 * already run keep working, so the moment of deletion decides what fails.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { pressControl } from './support/actions/player-controls'
import { setTabVisible } from './support/actions/tab-visibility'
import { chunkUrl } from './support/built-chunks'
import { journey } from './support/journey'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

/** Blocks scripts for the current document. The next document can load them. */
async function blockScripts(page: Page, scripts: RegExp | string, status?: number): Promise<void> {
  // The flag belongs to one call. Another call adds a new route that starts out blocking, so a
  // test can delete the scripts again after a reload.
  let isOpen = true
  await page.route('**', (route) => {
    const request = route.request()
    if (request.isNavigationRequest()) isOpen = false
    // A string is turned into a regular expression here, so it may match anywhere in the path.
    const isRefused = isOpen && new URL(request.url()).pathname.match(scripts)
    // Falling back passes the request to routes that were added earlier, so blocks and changed
    // answers can be active together.
    if (!isRefused) return route.fallback()
    // With a status the server seems to answer; without one the request fails like a broken
    // connection.
    return status ? route.fulfill({ status }) : route.abort()
  })
}

/** Deletes the scripts of an open page, as a server does some time after a release. */
const deleteScripts = (page: Page) => blockScripts(page, /^\/assets\/[^/]+\.js$/, 404)

/** Reloads the page from the toast that announces a release. */
async function reloadFromToast(page: Page): Promise<void> {
  const notice = page.getByText('Vantik обновился. Чтобы продолжить, обновите страницу.')
  await notice.waitFor()
  await button(page, 'Обновить страницу').click()
  // The toast goes away with the old document. Without this wait the next steps could still act on
  // the page that is about to be replaced.
  await notice.waitFor({ state: 'detached' })
}

journey(
  'after a release the quick chat asks to reload, and the draft survives',
  async ({ page, open, signIn, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    await signIn('mika')
    await open('/feed')
    const post = page.getByRole('textbox', { name: 'Пост' })
    await post.fill('Досмотрела')
    const chat = button(page, 'Открыть общий чат')
    await button(page, 'Открыть сообщения').click()
    // The chat button has to be there before the scripts go, so that what fails is the chat
    // itself.
    await chat.waitFor()
    await deleteScripts(page)
    await chat.click()
    await page.getByRole('alert').getByText('Не удалось загрузить чат').waitFor()
    await reloadFromToast(page)
    await button(page, 'Открыть сообщения').click()
    await chat.click()
    await page.getByRole('textbox', { name: 'Сообщение' }).waitFor()
    expect(await post.inputValue()).toBe('Досмотрела')

    // The reloaded page gets its scripts again, so they are deleted once more. This time the
    // repeat button itself reloads the page.
    await deleteScripts(page)
    await button(page, 'Вернуться к чатам').click()
    await button(page, 'Открыть переписку с Ника').click()
    const repeat = page.getByRole('alert').getByRole('button', { name: 'Повторить' })
    // The wait for the load event starts before the click, otherwise a quick reload could be over
    // before anyone listens.
    await Promise.all([page.waitForEvent('load'), repeat.click()])
    await expect.poll(() => post.inputValue()).toBe('Досмотрела')
  },
)

journey(
  'after a release a video that needs another library, or its dubs, reloads the page automatically',
  async ({ page, open, expectedErrors }) => {
    // The Cast script may be requested just after the release has deleted it.
    expectedErrors.push(/status of 404/, /Google Cast initialization failed/)
    await open('/anime/101')
    await button(page, 'Начать просмотр').waitFor()
    await deleteScripts(page)
    const spare = button(page, 'Запасной')
    await Promise.all([page.waitForEvent('load'), spare.click()])
    // The reload has ended the block, so the same choice is made again and now works.
    await spare.click()
    await button(page, 'Начать просмотр').click()
    await button(page, 'Пауза').waitFor()

    // An hour later comes the next release.
    await page.evaluate(() => {
      // The page's own timer now stands at one hour, 60 × 60 × 1000 ms. A new document would get
      // the real timer back.
      performance.now = () => 3_600_000
    })
    await deleteScripts(page)
    await page.getByRole('combobox', { name: 'Поиск аниме и пользователей' }).fill('лисий')
    await page.getByRole('option', { name: 'Лисий час' }).first().waitFor()

    // The catalog answer is held until the scripts are gone, so whatever it calls for is requested
    // too late. Waiting for the request proves that the page has asked before the deletion.
    const releaseCatalog = await holdRequests(page, '**/api/v1/anime/player?*')
    const asked = page.waitForRequest('**/api/v1/anime/player?*')
    await open('/anime/104')
    await asked
    await deleteScripts(page)
    releaseCatalog()
    await button(page, /^Озвучка: ZadLibria/).waitFor()
  },
)

journey(
  'a video keeps playing when a new episode needs a script that a release has deleted',
  async ({ page, site, open, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    // The page's clock starts at the simulated site's time, so that both agree on when the episode
    // comes out.
    await page.clock.install({ time: site.world.now() })
    await open('/anime/1118')
    const announced = page.getByText(/^Серия \d+ выйдет/).locator('time')
    const releasedAt = Date.parse((await announced.getAttribute('datetime')) ?? '')
    await button(page, 'Начать просмотр').click()
    await button(page, 'Пауза').waitFor()
    // Now the list has dubs whose sources haven't been requested yet.
    await page.route('**/anime/player?*', async (route) => {
      const response = await route.fetch()
      const json = await response.json()
      json.translations[0].audio_mode = 'embedded'
      await route.fulfill({ response, json })
    })
    await deleteScripts(page)
    // The response and the load event are watched before time moves on, since both could follow at
    // once.
    const lost = page.waitForResponse((response) => response.status() === 404)
    let isLeft = false
    page.once('load', () => {
      isLeft = true
    })
    // Moves the site to one second after the release. If that is an hour away, it advances by
    // 3,600,000 + 1000 ms.
    site.world.advance(releasedAt + 1000 - site.world.now())
    await page.clock.setSystemTime(site.world.now())
    await setTabVisible(page, true)
    await lost
    // A reload would follow the failed script with some delay, so it gets 1.5 seconds to happen
    // before the flag is checked.
    await page.waitForTimeout(1500)
    expect(isLeft).toBe(false)
  },
)

journey(
  'after a release casting and sharing the yearly summary work after a reload',
  async ({ page, open, signIn, expectedErrors }) => {
    expectedErrors.push(/Failed to load resource|Google Cast initialization failed/)
    // Just the first request for the Cast script fails, so a later attempt can get it.
    await page.route('**/cast/sender.js*', (route) => route.abort(), { times: 1 })
    await open('/anime/101')
    await button(page, 'Начать просмотр').click()
    const again = 'Не удалось загрузить Google Cast. Нажмите, чтобы повторить'
    await button(page, again).waitFor({ state: 'attached' })
    await deleteScripts(page)
    await pressControl(page, again)
    await reloadFromToast(page)
    await button(page, 'Смотреть на телевизоре').waitFor({ state: 'attached' })

    await signIn('rin_s')
    await open('/wrapped')
    const save = button(page, 'Скачать картинку')
    await save.waitFor()
    await deleteScripts(page)
    await save.click()
    await reloadFromToast(page)
    await Promise.all([page.waitForEvent('download'), save.click()])
  },
)

journey(
  'a reward is shown on a page from before the release',
  async ({ page, site, open, signIn }) => {
    await signIn('mika')
    // One day: 24 × 60 × 60 × 1000 ms.
    site.world.advance(86_400_000)
    // The reward is held back until the script of the celebration has arrived and the scripts are
    // deleted. The dialog then has to come from what was loaded in advance.
    const giveReward = await holdRequests(page, '**/me/progression/daily')
    const celebration = page.waitForResponse(
      chunkUrl('src/progression/rewards/daily-reward-celebration.tsx'),
    )
    await open('/about')
    await celebration
    await deleteScripts(page)
    giveReward()
    await page.getByRole('dialog', { name: 'ЕЖЕДНЕВНАЯ СЕРИЯ' }).waitFor()
  },
)

journey(
  'a page opens even if the browser doesn’t retry a failed script, as in Firefox',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/ERR_FAILED/)
    await open('/about')
    // The block ends with the next document, so a full load of the target page can succeed where
    // the script request failed.
    await blockScripts(page, chunkUrl('src/app/updates/download-page.tsx'))
    await page.getByRole('link', { name: 'Приложение для Android' }).last().click()
    await page.getByRole('heading', { level: 1, name: /Android/ }).waitFor()
  },
)

journey(
  'a page starts even if the browser caches a failed preload until it is fetched, as in Safari',
  async ({ page, expectedErrors }) => {
    expectedErrors.push(/ERR_FAILED/)
    const document = await (await page.request.get('/about')).text()
    const preloads = document.matchAll(/rel="modulepreload" crossorigin href="([^"]+)"/g)
    const lost = new Set(Array.from(preloads, ([, path]) => path))
    // With an empty set nothing would be blocked, and the test would pass without checking
    // anything.
    expect(lost).toContain(chunkUrl('src/app/about/about-page.tsx'))
    await page.route('**/assets/*.js', (route) => {
      const request = route.request()
      const { pathname } = new URL(request.url())
      // A path leaves the set when it is requested by fetch. That request and later ones pass,
      // while preloads before it fail.
      if (request.resourceType() === 'fetch') lost.delete(pathname)
      return lost.has(pathname) ? route.abort() : route.fallback()
    })
    await page.goto('/about')
    await page.locator('html[data-ready]').waitFor({ state: 'attached' })
    await page.getByRole('heading', { level: 1, name: 'О проекте Vantik' }).waitFor()
  },
)
