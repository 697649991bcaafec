import { closeGameDialog, showGameDialog } from '../dialogs'
import type { GameState, Phase } from '../engine/state'
import type { Sound } from '../sound/audio'
import { element } from './dom'
import { renderUpgradePanel } from './upgrade-panel'

const dialog = (id: string) => element(id, HTMLDialogElement)

/** Opens and closes the dialogs of a run according to its state. */
export class RunDialogs {
  private readonly sound: Sound
  private readonly choose: (upgrade: string) => void
  private shown: Phase | undefined

  constructor(sound: Sound, choose: (upgrade: string) => void) {
    this.sound = sound
    this.choose = choose
  }

  /** Returns whether the state has changed. */
  show(game: GameState): boolean {
    const { state } = game
    if (state === this.shown) return false
    this.shown = state
    if (state === 'paused') this.open('pausePanel')
    else closeGameDialog(dialog('pausePanel'))
    if (state === 'upgrade') this.offerUpgrades(game)
    else closeGameDialog(dialog('upgradePanel'))
    return true
  }

  /** Makes the next `show` fill the dialogs again, even if the state is the same. */
  reset(): void {
    this.shown = undefined
  }

  open(id: string): void {
    showGameDialog(dialog(id))
    this.sound.play('ui')
  }

  /** Opens a dialog in the middle of a fight: a late key press for a dash must not press one of its buttons. */
  interrupt(id: string): void {
    this.open(id)
    if (document.hasFocus()) dialog(id).focus()
  }

  private offerUpgrades(game: GameState): void {
    renderUpgradePanel(game, this.choose)
    this.interrupt('upgradePanel')
    element('liveStatus').textContent = `Уровень ${game.level}. Выбери усиление`
  }
}
