import type { Frame, Page } from 'playwright-core'
import { expect } from 'vitest'
import { addBot, playNight } from './game-bot'
import { journey } from './journey'

async function gameIn(page: Page): Promise<Frame> {
  await page.frameLocator('iframe').locator('#start').waitFor({ state: 'attached' })
  const frame = page.frame({ url: '/games/hollow-reaver/index.html' })
  if (!frame) throw new Error('The game has no frame')
  return frame
}

// Opening the game and playing a night take seconds, but longer while other things run.
const patience = { timeout: 90_000 }

const chosenHero = '.roster-card[aria-pressed=true]'

journey(
  'the save outlives a reload and belongs to one tab',
  patience,
  async ({ page, context, open }) => {
    await open('/games')
    await page.getByRole('link', { name: /Hollow Reaver/ }).click()
    const game = await gameIn(page)
    await game.waitForSelector('#start:enabled')
    await game.click('.roster-card[data-character=veyra]')
    const saved = () => page.evaluate(() => localStorage.getItem('vantik.games.hollow-reaver.v1'))
    await expect.poll(saved).toContain('veyra')

    await page.reload()
    await (await gameIn(page)).waitForSelector(`${chosenHero}[data-character=veyra]`)

    const secondTab = await context.newPage()
    await secondTab.goto('/games/hollow-reaver')
    const second = await gameIn(secondTab)
    await second.waitForSelector('#storageFailure:text("в другой вкладке")')
    await page.close()
    await second.click('#retryStorage')
    await second.waitForSelector('#storagePanel', { state: 'hidden' })
    await second.waitForSelector(`${chosenHero}[data-character=veyra]`)
  },
)

journey('an endless night ends in the leaderboard', patience, async ({ page, open, signIn }) => {
  await addBot(page)
  await signIn('aya_aya')
  await open('/games/hollow-reaver')
  const ranking = page.getByRole('region', { name: 'Рейтинг охотников' })
  await ranking.getByText('Начни забег в Бесконечной ночи.').waitFor()

  const game = await gameIn(page)
  await game.click('[data-mode=endless]')
  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  const { score } = await playNight(game)
  await game.waitForSelector('#rankingStatus:text("Результат сохранён в рейтинге")')
  const own = ranking.getByRole('listitem').filter({ hasText: 'Ты' })
  await expect.poll(() => own.textContent()).toContain(Number(score).toLocaleString('ru-RU'))
})
