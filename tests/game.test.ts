import type { BrowserContext } from 'playwright-core'
import { expect } from 'vitest'
import { RunReplay } from '@/games/hollow-reaver/engine/replay'
import type { GameCharacter, GameCheckpointRequest } from '@/shared/contracts/games.contract'
import { validateHollowReaverMessage } from '@/shared/contracts/hollow-reaver.contract'
import { addBot, playNight } from './game-bot'
import { openGame } from './game-host'
import { journey } from './journey'

const seed = 5

async function playHero(context: BrowserContext, origin: string, hero: GameCharacter) {
  const page = await context.newPage()
  await page.setViewportSize({ width: 400, height: 240 })
  await addBot(page)
  const game = await openGame(page, origin)
  await page.evaluate((number) => {
    window.gameHost.seed = number
  }, seed)
  await game.waitForSelector('#start:enabled')
  await game.click(`.roster-card[data-character=${hero}]`)
  await game.click('[data-mode=endless]')
  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  const night = await playNight(game)
  await game.waitForSelector('#rankingStatus:text("Результат сохранён в рейтинге")')
  const messages = await page.evaluate(() => window.gameHost.messages)
  await page.close()
  return { night, messages }
}

journey(
  'each hero plays a night that the server finds to be the same',
  async ({ context, site }) => {
    const heroes = ['torvik', 'saelis', 'veyra'] as const
    await Promise.all(
      heroes.map(async (hero) => {
        const { night, messages } = await playHero(context, site.origin, hero)
        expect(night.boss, hero).toBe(true)
        expect(night.levels, hero).toBeGreaterThan(3)
        expect(messages.filter((message) => !validateHollowReaverMessage(message))).toEqual([])
        const batches = messages
          .filter((message) => message.type === 'rank-checkpoint')
          .map((message) => message.request as unknown as GameCheckpointRequest)
        const server = new RunReplay(hero, seed)
        const answers = batches.map((batch) => server.accept(batch))
        expect(answers.at(-1), hero).toMatchObject({ completed: true, score: Number(night.score) })
      }),
    )
  },
)

journey('only an answer closes a dialog that asks for one', async ({ page, site, expected }) => {
  expected.push(/Хранилище занято/, /Сайт потерял игру/)
  const game = await openGame(page, site.origin)
  const tell = (message: unknown) => page.evaluate((told) => window.gameHost.post(told), message)
  const insist = async () => {
    for (let count = 0; count < 3; count++) await page.keyboard.press('Escape')
  }
  const open = (id: string) => game.waitForSelector(`#${id}`)
  const closed = (id: string) => game.waitForSelector(`#${id}`, { state: 'hidden' })

  await game.click('#start:enabled')
  await game.waitForSelector('#hud')
  await page.keyboard.press('Escape')
  await open('pausePanel')
  await page.keyboard.press('Escape')
  await closed('pausePanel')

  await tell({ type: 'storage-failed', message: 'Хранилище занято' })
  await open('storagePanel')
  await insist()
  await game.click('#retryStorage')
  expect(await game.textContent('#storagePanel[open] #retryStorage')).toBe('Повторяем…')
  await tell({ type: 'storage-recovered' })
  await closed('storagePanel')
  await open('pausePanel')

  await tell({ type: 'rank-failed', message: 'Сервер не отвечает' })
  await open('rankingPanel')
  await insist()
  expect(await game.textContent('#rankingPanel[open] #rankingFailure')).toBe('Сервер не отвечает')
  await tell({ type: 'rank-disabled' })
  await closed('pausePanel')

  await tell({ type: 'host-failed', message: 'Сайт потерял игру' })
  await insist()
  expect(await game.textContent('#fatalPanel[open] #fatalDetail')).toBe('Сайт потерял игру')
})
