import type { Phase, Point } from '../engine/state'
import { guardGameAction } from '../error-handling'
import { element } from './dom'
import { Joystick } from './joystick'

/** The player's actions by keyboard and touch. */
interface PlayerActions {
  phase: () => Phase
  /** Called on every touch, since browsers start sound only then. */
  unlock: () => void
  dash: () => void
  transform: () => void
  pause: () => void
  /** Takes the offer with this index, if there is one. */
  chooseOffer: (index: number) => void
}

const offerKeys = ['Digit1', 'Digit2', 'Digit3']
const directions = {
  right: ['KeyD', 'ArrowRight'],
  left: ['KeyA', 'ArrowLeft'],
  down: ['KeyS', 'ArrowDown'],
  up: ['KeyW', 'ArrowUp'],
}
const actionKeys = ['Space', 'KeyE', 'KeyP']
const gameKeys = new Set([...Object.values(directions).flat(), ...actionKeys])

// Error dialogs. While one is open, the game's keys do nothing.
const recoveryPanels = ['rankingPanel', 'storagePanel', 'fatalPanel']

export const isErrorDialogOpen = () =>
  recoveryPanels.some((id) => element(id, HTMLDialogElement).open)

const hasOwnKeys = 'input, textarea, select, [contenteditable]'
const takesSpace = 'button, a, summary'

function isForPage({ target, code }: KeyboardEvent): boolean {
  if (!(target instanceof Element)) return false
  return target.closest(hasOwnKeys) !== null || (code === 'Space' && target.matches(takesSpace))
}

/** Reads the keyboard and the joystick. */
export class Controls {
  private readonly actions: PlayerActions
  private readonly keys = new Set<string>()
  private readonly joystick: Joystick
  /** The latest movement given to the game; a ranked run's log contains the same numbers. */
  input: Point = { x: 0, y: 0 }

  constructor(actions: PlayerActions) {
    this.actions = actions
    this.joystick = new Joystick(() => {
      if (actions.phase() !== 'playing') return false
      actions.unlock()
      return true
    })
    window.addEventListener(
      'keydown',
      guardGameAction((event) => this.pressKey(event)),
    )
    window.addEventListener(
      'keyup',
      guardGameAction(({ code }) => this.keys.delete(code)),
    )
  }

  /** Reads the movement for a frame. */
  sample(): Point {
    const { lean } = this.joystick
    const held = (codes: string[]) => (codes.some((code) => this.keys.has(code)) ? 1 : 0)
    this.input = {
      x: lean.x + held(directions.right) - held(directions.left),
      y: lean.y + held(directions.down) - held(directions.up),
    }
    return this.input
  }

  clear(): void {
    this.keys.clear()
    this.joystick.releaseStick()
    this.input = { x: 0, y: 0 }
  }

  private pressKey(event: KeyboardEvent): void {
    const { code } = event
    if (isErrorDialogOpen()) return
    if (event.ctrlKey || event.metaKey || event.altKey || event.key === 'Tab') return
    const phase = this.actions.phase()
    if (event.key === 'Escape') {
      if (phase !== 'playing') return
      event.preventDefault()
      this.actions.pause()
      return
    }
    if (phase === 'upgrade' && offerKeys.includes(code)) {
      event.preventDefault()
      this.actions.chooseOffer(offerKeys.indexOf(code))
      return
    }
    if (phase !== 'playing' || !gameKeys.has(code) || isForPage(event)) return
    event.preventDefault()
    this.actions.unlock()
    this.keys.add(code)
    if (!event.repeat) this.act(code)
  }

  private act(code: string): void {
    if (code === 'Space') this.actions.dash()
    else if (code === 'KeyE') this.actions.transform()
    else if (code === 'KeyP') this.actions.pause()
  }
}
