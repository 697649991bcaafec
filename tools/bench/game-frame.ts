/*
 * Measures in a real browser how long the game takes to draw a frame. It starts a development
 * server, stretches the game's iframe over the whole viewport and has a module inside that frame
 * time 600 frames, then reports the median and the 99th percentile against a budget. Once the
 * browser runs, it and the server are closed even if a step throws.
 */
import { chromium } from 'playwright-core'
import { createServer } from 'vite'
import { browserFile } from '../../tests/support/browser'

const size = { width: 1920, height: 1080 }

/** The time that the game needs for a frame with many enemies, with the browser's frame rate limit switched off. */
export async function measure() {
  const vite = await createServer({ server: { port: 0, hmr: false }, logLevel: 'error' })
  await vite.listen()
  const browser = await chromium.launch({
    executablePath: browserFile(),
    args: ['--disable-frame-rate-limit', '--disable-gpu-vsync'],
  })
  try {
    const page = await browser.newPage({ viewport: size })
    await page.goto(`${vite.resolvedUrls?.local[0]}games/hollow-reaver`)
    await page.addStyleTag({ content: 'iframe { position: fixed; inset: 0; z-index: 999 }' })
    const element = await page.waitForSelector('.game-frame iframe')
    const game = await element.contentFrame()
    if (!game) throw new Error('The game has no frame')
    await game.waitForSelector('#start:enabled')
    await game.evaluate(() => document.querySelector('#menu')?.remove())
    // Passed as a string, so that the import is resolved in the game's frame by the server.
    const times = await game.evaluate<number[]>(
      `import('/tools/game-frame-times.ts').then(({ timeFrames }) => timeFrames(600))`,
    )
    times.sort((a, b) => a - b)
    // Needs sorted times: of 600, a share of 0.99 picks index 594.
    const quantile = (share: number) => (times[Math.floor(share * times.length)] ?? 0).toFixed(1)
    const figure = `game: drawn frame at ${size.width} × ${size.height}`
    return [
      { figure: `${figure}, median`, value: quantile(0.5), unit: 'ms', budget: 16.7 },
      { figure: `${figure}, 99 %`, value: quantile(0.99), unit: 'ms', budget: 16.7 },
    ]
  } finally {
    await browser.close()
    await vite.close()
  }
}
