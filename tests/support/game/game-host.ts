import type { Frame, Page } from 'playwright-core'
import { openPage } from '../journey'

interface GameMessage {
  type: string
  run_id?: string
  request: Record<string, unknown>
}

interface GameHost {
  /** The server's seed for the next ranked run. */
  seed: number
  /** Messages that the game has sent to its host. */
  messages: GameMessage[]
  save: unknown
  /** Handles the game's requests; a test may replace a handler. */
  handlers: Record<string, (message: GameMessage) => unknown[]>
  post: (message: unknown) => void
}

declare global {
  interface Window {
    gameHost: GameHost
  }
}

/**
 * Runs in the page before its own scripts. The site still serves files to the game and restarts it, but gets none of
 * its other messages.
 */
function startHost(): void {
  if (window !== top) return
  const game = () => document.querySelector('iframe')?.contentWindow
  const host: GameHost = {
    messages: [],
    seed: 7,
    save: null,
    post: (message) => game()?.postMessage(message, '*'),
    handlers: {
      ready: () => [
        { type: 'theme', theme: 'default' },
        { type: 'restore', save: host.save },
        { type: 'rank-auth', status: 'authenticated' },
      ],
      'rank-start': ({ request }) => [
        { type: 'rank-pending' },
        {
          type: 'rank-started',
          request_id: request['request_id'],
          result: { id: '00000000-0000-4000-8000-000000000001', seed: host.seed },
        },
      ],
      'rank-checkpoint': ({ run_id, request }) => [
        { type: 'rank-pending' },
        {
          type: 'rank-ack',
          run_id,
          result: {
            sequence: request['sequence'],
            ticks: request['through_tick'],
            score: 0,
            kills: 0,
            bosses: 0,
            completed: request['finish'],
          },
        },
      ],
    },
  }
  window.gameHost = host
  window.addEventListener('message', (event) => {
    const { source, origin, data } = event
    if (source !== game() || origin !== 'null') return
    if (data.type === 'file' || data.type === 'restart') return
    event.stopImmediatePropagation()
    host.messages.push(data)
    if (data.type === 'save') host.save = data.save
    for (const response of host.handlers[data.type]?.(data) ?? []) host.post(response)
  })
}

export async function gameFrame(page: Page): Promise<Frame> {
  const element = await page.waitForSelector('.game-frame iframe')
  const frame = await element.contentFrame()
  if (!frame) throw new Error('The game has no frame')
  await frame.waitForSelector('#start', { state: 'attached' })
  return frame
}

/** Opens the game's page with the test as the game's host instead of the site. */
export async function openGame(page: Page): Promise<Frame> {
  await page.addInitScript(startHost)
  await openPage(page, '/games/hollow-reaver')
  // The site tells the game whether the user is signed in, as soon as it knows.
  await page.getByRole('link', { name: 'Войти' }).first().waitFor()
  return gameFrame(page)
}
