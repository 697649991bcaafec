import type { Frame, Page } from 'playwright-core'

interface Bot {
  /** Plays until a boss has killed the player. */
  playRun: () => Promise<{
    upgradeCount: number
    boss: boolean
    score: string
    /** Frames between the player's death and the result. */
    framesToResult: number
  }>
  frame: () => void
}

declare global {
  interface Window {
    gameBot: Bot
  }
}

/** Runs in the game's page: a clock that only the bot advances, and a player who circles and dashes. */
function startBot(): void {
  if (window === window.parent) return
  let now = 0
  let next: FrameRequestCallback | undefined
  performance.now = () => now
  window.requestAnimationFrame = (callback) => {
    next = callback
    return 0
  }
  const frame = () => {
    const due = next
    next = undefined
    now += 100
    due?.(now)
  }

  const directions = ['KeyD', 'KeyD KeyS', 'KeyS', 'KeyS KeyA', 'KeyA', 'KeyA KeyW', 'KeyW']
  directions.push('KeyW KeyD')
  const press = (type: string, codes: string) => {
    for (const code of codes.split(' ')) {
      document.body.dispatchEvent(new KeyboardEvent(type, { code, key: code, bubbles: true }))
    }
  }
  const isOpen = (id: string) => document.getElementById(id)?.matches('[open]') === true
  const isHidden = (id: string) => document.getElementById(id)?.hidden === true

  /** A game without a size draws nothing, and drawing takes most of the time. */
  const setHidden = (isHidden: boolean) => {
    document.getElementById('game')?.toggleAttribute('hidden', isHidden)
    window.dispatchEvent(new Event('resize'))
  }

  const playRun: Bot['playRun'] = async () => {
    let upgradeCount = 0
    let boss = false
    let framesToResult = 0
    for (let count = 0; !isOpen('resultPanel'); count++) {
      if (count > 4000) throw new Error('The night has no end')
      frame()
      if (document.getElementById('hpText')?.textContent?.startsWith('0 /')) framesToResult += 1
      boss ||= !isHidden('bossHud')
      if (isOpen('upgradePanel')) {
        upgradeCount += 1
        press('keydown', 'Digit1')
      }
      press('keyup', directions.join(' '))
      if (count % 50 === 0) {
        setHidden(count % 500 !== 0 && !boss)
        // The host's responses arrive in between; the game pauses when they are late.
        do await new Promise((done) => setTimeout(done))
        while (isOpen('pausePanel'))
      }
      if (boss) continue
      press('keydown', directions[Math.floor(count / 19) % directions.length] ?? '')
      press('keydown', 'Space KeyE')
    }
    const score = document.querySelector('#resultStats dd')?.textContent ?? ''
    return { upgradeCount, boss, score, framesToResult }
  }
  window.gameBot = { playRun, frame }
}

/** Lets the bot control the game's clock. Call it before the game opens. */
export async function installGameBot(page: Page): Promise<void> {
  await page.addInitScript(startBot)
}

export function playRun(frame: Frame): ReturnType<Bot['playRun']> {
  return frame.evaluate(() => window.gameBot.playRun())
}

export function reachUpgrade(frame: Frame): Promise<void> {
  return frame.evaluate(() => {
    for (let count = 0; !document.querySelector('#upgradePanel[open]'); count++) {
      if (count > 4000) throw new Error('The first level has no end')
      window.gameBot.frame()
    }
  })
}
