import type { Frame, Page } from 'playwright-core'

interface GameMessage {
  type: string
  run_id?: string
  request: Record<string, unknown>
}

interface GameHost {
  /** The server's number for the next ranked run: the same one gives the same night. */
  seed: number
  /** What the game has told the page that holds its frame. */
  messages: GameMessage[]
  save: unknown
  /** Answers the game's requests; a test may put another answer in. */
  answers: Record<string, (message: GameMessage) => unknown[]>
  post: (message: unknown) => void
}

declare global {
  interface Window {
    gameHost: GameHost
  }
}

/** Runs in the browser: the site's end of the game's messages, with a server that believes everything. */
function startHost(): void {
  const frame = document.querySelector('iframe')
  const host: GameHost = {
    messages: [],
    seed: 7,
    save: null,
    post: (message) => frame?.contentWindow?.postMessage(message, '*'),
    answers: {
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
  window.addEventListener('message', ({ source, origin, data }) => {
    if (source !== frame?.contentWindow || origin !== 'null') return
    host.messages.push(data)
    if (data.type === 'save') host.save = data.save
    for (const answer of host.answers[data.type]?.(data) ?? []) host.post(answer)
  })
}

/** Opens the game as the site does: in a frame that may run scripts and nothing else. */
export async function openGame(page: Page, origin: string): Promise<Frame> {
  const address = `${origin}/game-host`
  await page.route(address, (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<!doctype html><title>Host</title><meta name="viewport" content="width=device-width"><link rel="icon" href="data:,">
<style>body{margin:0}iframe{display:block;width:100vw;height:100vh;border:0}</style>
<iframe title="Hollow Reaver" sandbox="allow-scripts" allow="fullscreen *" referrerpolicy="no-referrer"></iframe>
<script>(${startHost})(); document.querySelector('iframe').src = '/games/hollow-reaver/index.html'</script>`,
    }),
  )
  await page.goto(address)
  const element = await page.waitForSelector('iframe')
  const frame = await element.contentFrame()
  if (!frame) throw new Error('The game has no frame')
  return frame
}
