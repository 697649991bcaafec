/*
 * Tests the game by itself, on a host page that takes the site's part in the exchange of messages.
 * The host records what the game sends and answers its ranking requests, while a test can post
 * further messages to stage failures. The longest journey replays a recorded run with the server's
 * code; the others look at layout, dialogs and keyboard focus. State inside the page is reached
 * through `window.gameHost`, so values have to be passed into evaluate as arguments.
 */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { RunReplay } from '@/games/hollow-reaver/engine/replay'
import type { GameCheckpointRequest } from '@/shared/contracts/games.contract'
import { validateHollowReaverMessage } from '@/shared/contracts/hollow-reaver.contract'
import { installGameBot, playRun, reachUpgrade } from './support/game/game-bot'
import { openGame } from './support/game/game-host'
import { journey } from './support/journey'

const seed = 5

/** The messages that the game has sent since the last call. */
function takeMessages(page: Page) {
  // Empties the very array that the host pushes to, so the next call returns only what came after
  // this one.
  return page.evaluate(() => window.gameHost.messages.splice(0))
}

// Three whole runs take a few seconds, longer on a busy machine.
const slowTimeout = { timeout: 90_000 }
journey(
  'each hero reaches a boss, and the server computes the same score',
  slowTimeout,
  async ({ page }) => {
    await page.setViewportSize({ width: 400, height: 240 })
    await installGameBot(page)
    const game = await openGame(page)
    // The host reads the seed when it answers a ranked start, so it must be set before the first
    // run. The replay below uses the same number; another one would give another night and another
    // score.
    await page.evaluate((number) => {
      window.gameHost.seed = number
    }, seed)
    await game.waitForSelector('#start:enabled')
    await game.click('[data-mode=endless]')
    for (const hero of ['torvik', 'saelis', 'veyra'] as const) {
      await game.click(`.roster-card[data-character=${hero}]`)
      await game.click('#start:enabled')
      await game.waitForSelector('#hud')
      const run = await playRun(game)
      expect(run, hero).toMatchObject({ boss: true, framesToResult: 8 })
      expect(run.upgradeCount, hero).toBeGreaterThan(3)
      // Wait until the result is saved before taking the messages, or the final checkpoint could
      // still be on its way.
      await game.waitForSelector('#rankingStatus:text("Результат сохранён в рейтинге")')
      const messages = await takeMessages(page)
      // Comparing the refused messages with an empty list, rather than counting them, prints the
      // offending ones on failure.
      expect(messages.filter((message) => !validateHollowReaverMessage(message))).toEqual([])
      if (hero === 'veyra') {
        const server = new RunReplay(hero, seed)
        // The replay needs the checkpoints of this run alone and in the order sent. Taking the
        // messages after each hero ensures the first, and filter and map keep the second.
        const answers = messages
          .filter((message) => message.type === 'rank-checkpoint')
          .map((message) => server.accept(message.request as unknown as GameCheckpointRequest))
        expect(answers.at(-1)).toMatchObject({ completed: true, score: Number(run.score) })
      }
      await game.click('#resultMenu')
    }
  },
)

journey('the game fits narrow phones', async ({ page }) => {
  await installGameBot(page)
  const game = await openGame(page)
  await game.click('#start:enabled')
  // The offers must be on screen before measuring, as they are among the elements checked.
  await reachUpgrade(game)
  // Collects the ids of overflowing elements for each width, so that one failed run shows the
  // trouble at all three sizes.
  const tooWide: Record<number, string[]> = {}
  for (const width of [320, 360, 375]) {
    await page.setViewportSize({ width, height: 720 })
    tooWide[width] = await game
      .locator('.hunter > b, .hunter > span, #upgradePanel, .offer')
      .evaluateAll((positions) =>
        positions
          .filter((position) => position.scrollWidth > position.clientWidth)
          .map(({ id }) => id),
      )
  }
  expect(tooWide).toEqual({ 320: [], 360: [], 375: [] })
})

journey('a dialog that requires an answer can’t be dismissed', async ({ page, expectedErrors }) => {
  expectedErrors.push(/Game save failed/, /The game failed/)
  const game = await openGame(page)
  const tell = (message: unknown) => page.evaluate((told) => window.gameHost.post(told), message)
  // Only presses the key; the checks that follow look for the panel's `open` attribute. One press
  // wouldn't be enough, since Chromium may let a page cancel the first Escape on a dialog and then
  // close it on a later one.
  const expectOpen = async () => {
    for (let count = 0; count < 3; count++) await page.keyboard.press('Escape')
  }
  const open = (id: string) => game.waitForSelector(`#${id}`)
  const closed = (id: string) => game.waitForSelector(`#${id}`, { state: 'hidden' })

  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  // The ordinary pause is the counterexample: Escape both opens and closes it.
  await page.keyboard.press('Escape')
  await open('pausePanel')
  await page.keyboard.press('Escape')
  await closed('pausePanel')

  await tell({ type: 'storage-failed', message: 'Хранилище занято' })
  await open('storagePanel')
  await expectOpen()
  await game.click('#retryStorage')
  // The retry stays pending until the test reports the recovery, so the label can be read without
  // a race.
  expect(await game.textContent('#storagePanel[open] #retryStorage')).toBe('Повторяем…')
  await tell({ type: 'storage-recovered' })
  await closed('storagePanel')
  // Recovered storage doesn't resume the run at once: the player finds it paused.
  await open('pausePanel')

  await tell({ type: 'rank-failed', message: 'Сервер не отвечает' })
  await open('rankingPanel')
  await expectOpen()
  expect(await game.textContent('#rankingPanel[open] #rankingFailure')).toBe('Сервер не отвечает')
  await tell({ type: 'rank-disabled' })
  await closed('pausePanel')

  await tell({ type: 'host-failed', message: 'Сайт потерял игру' })
  await expectOpen()
  expect(await game.textContent('#fatalPanel[open] #fatalDetail')).toBe('Сайт потерял игру')
  await game.click('#reloadGame')
  await page.frameLocator('.game-frame iframe').locator('#menu #start:enabled').waitFor()
})

journey('a run pauses while the player types on the page', async ({ page }) => {
  // The game and the search field fit on one screen.
  await page.setViewportSize({ width: 1440, height: 1600 })
  const game = await openGame(page)
  const tell = (message: unknown) => page.evaluate((told) => window.gameHost.post(told), message)
  const search = page.getByRole('region', { name: 'Рейтинг охотников' }).getByRole('textbox')
  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  // The notice proves that the game receives keys before the focus moves to the search field.
  await page.keyboard.press('KeyE')
  await game.waitForSelector('#notice.visible:text("Нужен заряд")')

  await search.click()
  await game.waitForSelector('#pausePanel')
  // The word is typed in three parts, with the ranking panel opening after the first and closing
  // after the second. If either change took the focus from the field, letters would be missing
  // from the final value.
  await page.keyboard.type('при')
  await tell({ type: 'rank-failed', message: 'Сервер не отвечает' })
  await game.waitForSelector('#pauseReason')
  await page.keyboard.type('в')
  await tell({ type: 'rank-disabled' })
  await game.waitForSelector('#rankingPanel', { state: 'hidden' })
  await page.keyboard.type('ет')
  expect(await search.inputValue()).toBe('привет')
  // The player is still in the field, so the run stays paused even though the ranking failure is
  // over. These checks don't wait, which is why the panel's disappearance is awaited first.
  expect(await game.isVisible('#pausePanel')).toBe(true)
  expect(await game.isVisible('#pauseReason')).toBe(false)

  await game.click('#returnMenu')
  // A notice from the run must not linger over the menu.
  await game.waitForSelector('#notice.visible', { state: 'detached' })
})
