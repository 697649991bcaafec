/*
 * Plays the game inside the site's own page and checks what the two do together: saving,
 * scrolling, ranking, caching and recovery from failed loads. A journey usually opens the page,
 * gets the game's frame and waits for an enabled start button, which marks the game as ready.
 * Failures are staged by cutting or holding requests for the game's files, and the order matters
 * there: a route has to be in place before the request that it should catch.
 */
import type { Locator, Request, Route } from 'playwright-core'
import { expect } from 'vitest'
import { holdRequests } from './support/actions/hold-requests'
import { centerOf, touchInput } from './support/actions/touch'
import { installGameBot, playRun } from './support/game/game-bot'
import { gameFrame } from './support/game/game-host'
import { journey } from './support/journey'

// Opening the game and playing a run take seconds, longer on a busy machine.
const slowTimeout = { timeout: 90_000 }

const selectedHero = '.roster-card[aria-pressed=true]'

journey(
  'the save survives a reload and belongs to one tab',
  slowTimeout,
  async ({ page, context, open }) => {
    await open('/games')
    await page.getByRole('link', { name: /Hollow Reaver/ }).click()
    const game = await gameFrame(page)
    await game.waitForSelector('#start:enabled')
    await game.click('.roster-card[data-character=veyra]')
    // Reads the site's storage, not the game's. The save gets there some time after the click, so
    // the caller polls.
    const saved = () => page.evaluate(() => localStorage.getItem('vantik.games.hollow-reaver.v1'))
    await expect.poll(saved).toContain('veyra')

    await page.reload()
    await (await gameFrame(page)).waitForSelector(`${selectedHero}[data-character=veyra]`)

    // A tab of the same context shares its storage with the first one. It is refused while the
    // first is open, and gets the save once that tab has closed.
    const secondTab = await context.newPage()
    await secondTab.goto('/games/hollow-reaver')
    const second = await gameFrame(secondTab)
    await second.waitForSelector('#storageFailure:text("в другой вкладке")')
    await page.close()
    await second.click('#retryStorage')
    await second.waitForSelector('#storagePanel', { state: 'hidden' })
    await second.waitForSelector(`${selectedHero}[data-character=veyra]`)
  },
)

journey('touch and mouse wheel scroll the page over the game', async ({ page, open }) => {
  const touch = await touchInput(page)
  const swipeUp = async (target: Locator) => {
    const [x, y] = await centerOf(target)
    await touch.drag([x, y], [x, y - 160])
    await touch.letGoAtRest()
    // Wait for a frame and then for a task after it, so that a scroll caused by the swipe shows in
    // scrollY. The arena check below reads the position only once and would otherwise pass too
    // early.
    await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))))
  }
  const scrolled = () => page.evaluate(() => scrollY)
  // An instant jump leaves no smooth scrolling under way that could disturb the next measurement.
  const scrollBack = () => page.evaluate(() => scrollTo({ top: 0, behavior: 'instant' }))

  await open('/games/hollow-reaver')
  const game = page.frameLocator('iframe')
  await game.locator('#start:enabled').waitFor()
  await game.locator('#menu').hover()
  await page.mouse.wheel(0, 200)
  await expect.poll(scrolled).toBe(200)

  await scrollBack()
  await swipeUp(game.locator('.roster-card').first())
  // The finger travels 160 px, but a browser spends the first part of a drag on recognising it, so
  // the page moves by less.
  await expect.poll(scrolled).toBeGreaterThan(100)

  await game.locator('#start').click()
  await scrollBack()
  await swipeUp(game.locator('#game'))
  // The same swipe as on the menu must do nothing here, since during a run it belongs to the game.
  expect(await scrolled(), 'the arena moved under the player').toBe(0)
})

journey('an endless run ends in the leaderboard', slowTimeout, async ({ page, open, signIn }) => {
  await installGameBot(page)
  await signIn('aya_aya')
  await open('/games/hollow-reaver')
  const ranking = page.getByRole('region', { name: 'Рейтинг охотников' })
  await ranking.getByText('Начни забег в Бесконечной ночи.').waitFor()

  const game = await gameFrame(page)
  await game.click('[data-mode=endless]')
  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  const { score } = await playRun(game)
  await game.waitForSelector('#rankingStatus:text("Результат сохранён в рейтинге")')
  const own = ranking.getByRole('listitem').filter({ hasText: 'Ты' })
  // The list shows the score in Russian notation: 17083 is looked up as 17 083, with a no-break
  // space between the groups.
  await expect.poll(() => own.textContent()).toContain(Number(score).toLocaleString('ru-RU'))
})

journey(
  'a second visit loads the game from the browser’s cache',
  slowTimeout,
  async ({ context, open, page }) => {
    // Opens the game and returns how many bytes of response bodies the visit took. The listener is
    // removed at the end, so the second visit doesn't add to the sizes of the first.
    const visit = async () => {
      const sizes: Promise<number>[] = []
      const note = (request: Request) => {
        // Addresses such as data: and blob: never reach the network and would distort the sum.
        if (!request.url().startsWith('http')) return
        sizes.push(request.sizes().then(({ responseBodySize }) => responseBodySize))
      }
      context.on('requestfinished', note)
      await open('/games/hollow-reaver')
      const game = await gameFrame(page)
      await game.waitForSelector('#start:enabled')
      // The music and the menu's six pictures load last.
      await game.waitForFunction(
        () => document.querySelector('audio')?.src && document.documentElement.style.length === 6,
      )
      context.off('requestfinished', note)
      return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
    }
    // The lower limit gives the second one its meaning: without a heavy first visit, a light
    // second one would prove nothing about the cache.
    expect(await visit()).toBeGreaterThan(1_000_000)
    expect(await visit()).toBeLessThan(100_000)
  },
)

journey(
  'a game that fails to load shows an error and can be retried',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(
      /net::ERR/,
      /Game files failed to load/,
      /lacks a picture/,
      /Music stays silent/,
    )
    // Makes requests for the given files fail and returns the function that lets them through
    // again. Passing the same handler to unroute removes this cut and leaves the other one alone.
    const cut = async (files: string) => {
      const drop = (route: Route) => route.abort('connectionfailed')
      await page.route(files, drop)
      return () => page.unroute(files, drop)
    }
    // Two failures are stacked. Without its script the game can't start, so the page around it
    // reports the error; with the script back, the game runs and reports the missing pictures
    // itself.
    const restoreScript = await cut('**/assets/app-*.js')
    const restorePictures = await cut('**/assets/*-motion-*.webp')
    await open('/games/hollow-reaver')
    await page.getByText('Не удалось загрузить игру.').waitFor()
    await restoreScript()
    await page.getByRole('button', { name: 'Повторить' }).click()

    const game = await gameFrame(page)
    await game.waitForSelector('#assetStatus:text("Не удалось загрузить ресурсы игры")')
    await restorePictures()
    await game.click('#startLabel:text("Повторить загрузку")')
    await game.waitForSelector('#startLabel:text("Играть")')
  },
)

journey(
  'a page from before a release reloads for the game, but not while the user is typing',
  async ({ page, open, expectedErrors }) => {
    expectedErrors.push(/status of 404/)
    await open('/games')
    const script = '**/assets/app-*.js'
    let isOld = true
    // The script is missing until the page's next load event. A retry within the same document
    // would get 404 again, so only a real reload can bring the game back.
    page.once('load', () => {
      isOld = false
    })
    await page.route(script, (route) => (isOld ? route.fulfill({ status: 404 }) : route.fallback()))
    // The answer is held until the search field has text, so the 404 arrives while the user is
    // typing.
    const releaseResponse = await holdRequests(page, script)
    await page.getByRole('link', { name: /Hollow Reaver/ }).click()
    const search = page.getByRole('textbox', { name: 'Найти игрока по нику' })
    await search.fill('sova')
    releaseResponse()
    const again = page.getByRole('alert').getByRole('button', { name: 'Повторить' })
    await again.waitFor()
    // The typed text would be lost in a reload, so its presence shows that the page waited for the
    // click.
    expect(await search.inputValue()).toBe('sova')
    await again.click()
    await page.frameLocator('.game-frame iframe').locator('#start:enabled').waitFor()
  },
)

journey('a game that restarts immediately isn’t treated as failed', async ({ page, open }) => {
  await open('/games/hollow-reaver')
  const first = await gameFrame(page)
  const releaseScript = await holdRequests(page, '**/assets/app-*.js')
  // Sent from inside the game's frame, so that the page sees the game as the sender.
  await first.evaluate(() => parent.postMessage({ type: 'restart' }, '*'))
  // Longer than the first game had to respond.
  await page.waitForTimeout(1500)
  releaseScript()
  // A frame locator looks the iframe up again, while the frame in `first` belongs to the game
  // before the restart.
  await page.frameLocator('.game-frame iframe').locator('#start:enabled').waitFor()
})
