import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { HollowReaverSave } from '@/shared/contracts/hollow-reaver.contract'
import { postToHost } from './bridge/messages'
import { startRanking } from './bridge/ranking'
import { publishSave } from './bridge/saves'
import { closeGameDialog } from './dialogs'
import { CHARACTERS, type GameMode } from './engine/balance'
import { Game } from './engine/game'
import type { Phase } from './engine/state'
import { isGameFailed, reportGameFailure } from './error-handling'
import { FixedTimestep } from './fixed-timestep'
import { HeroAssets } from './hero-assets'
import { Run } from './run'
import type { Renderer } from './scene/renderer'
import { Controls, isErrorDialogOpen } from './screens/controls'
import { element } from './screens/dom'
import { updateHud } from './screens/hud'
import { Menu, showRecords } from './screens/menu'
import { renderResults } from './screens/result-panel'
import { RunDialogs } from './screens/run-dialogs'
import { Toasts } from './screens/toasts'
import { fetchUpgradeIcons } from './screens/upgrade-icons'
import { highlightSelected } from './screens/upgrade-panel'
import type { Sound } from './sound/audio'
import { toastFor } from './toast-texts'

const hudInterval = 0.09
/** Seconds between the end of a run and its result, so that the player sees the last hit. */
const resultDelay = 0.7
const startLabels = { loading: 'Загрузка…', ready: 'Играть', failed: 'Повторить загрузку' }
const runPhases: Phase[] = ['playing', 'paused', 'upgrade']
const menuPanels = ['helpPanel', 'settingsPanel']

const dialog = (id: string) => element(id, HTMLDialogElement)

/** Leads through the game: from the menu into a run, through its dialogs, and back. */
export class GameSession {
  private readonly sound: Sound
  private readonly renderer: Renderer
  private readonly saved: HollowReaverSave
  private readonly assets: HeroAssets
  private readonly controls: Controls
  private readonly toasts = new Toasts()
  private readonly timestep = new FixedTimestep()
  readonly menu: Menu
  readonly dialogs: RunDialogs
  private run = new Run(new Game())
  /** A run is about to start; the site is still checking whether it is ranked. */
  private isStarting = false
  /** The run is paused until the ranking responds. */
  private rankingHold = false
  private canLeavePage = true
  private sinceHud = 0

  constructor(sound: Sound, renderer: Renderer, saved: HollowReaverSave) {
    this.sound = sound
    this.renderer = renderer
    this.saved = saved
    this.assets = new HeroAssets(renderer, sound, () => this.updateStartButton())
    this.menu = new Menu(saved.character, this.assets)
    this.dialogs = new RunDialogs(sound, (id) => this.choose(id))
    this.controls = new Controls({
      phase: () => this.game.state,
      unlock: () => sound.unlock(),
      dash: () => this.dash(),
      transform: () => this.transform(),
      pause: () => this.pause(),
      chooseOffer: (index) => {
        const offer = this.game.offers[index]
        if (offer) this.choose(offer.id)
      },
    })
  }

  private get game(): Game {
    return this.run.game
  }

  open(): void {
    showRecords(this.saved)
    requestAnimationFrame(this.frame)
  }

  // ---- the menu

  selectCharacter(character: GameCharacter): void {
    if (this.isStarting || this.game.state !== 'menu') return
    this.menu.chooseCharacter(character)
    this.saved.character = character
    this.sound.unlock()
    this.sound.play('ui')
    publishSave(this.saved)
  }

  selectMode(mode: GameMode): void {
    if (this.isStarting) return
    this.menu.chooseMode(mode)
    this.sound.play('ui')
  }

  /** The only place that decides whether a run can start. */
  private updateStartButton = (): void => {
    const blocked = this.isStarting || this.run.ranked?.unsaved === true
    element('start', HTMLButtonElement).disabled = blocked || this.assets.state === 'loading'
    element('replay', HTMLButtonElement).disabled = blocked
    element('startLabel').textContent = startLabels[this.assets.state]
    element('assetStatus').textContent = this.assets.status
  }

  async start(): Promise<void> {
    if (this.assets.state !== 'ready') {
      await this.assets.load(this.menu.character)
      return
    }
    if (this.isStarting || this.run.ranked?.unsaved) return
    this.isStarting = true
    this.updateStartButton()
    const endless = this.menu.mode === 'endless'
    const granted = endless ? await startRanking(this.menu.character) : null
    this.run = Run.prepare(granted)
    this.isStarting = false
    this.setHold(false)
    this.updateStartButton()
    element('rankingStatus').textContent = endless && !granted ? 'Забег без рейтинга' : ''
    this.begin()
  }

  private begin(): void {
    this.timestep.restart()
    this.controls.clear()
    this.sound.reset()
    this.sound.setState('playing')
    this.sound.unlock()
    element('menu').hidden = true
    for (const id of ['resultPanel', ...menuPanels]) closeGameDialog(dialog(id))
    element('hud').hidden = false
    this.toasts.hide()
    this.game.start(this.menu.character, this.menu.mode)
    updateHud(this.game)
    fetchUpgradeIcons(this.menu.character)
    postToHost({ type: 'game-started' })
    this.showState()
    // The server may have taken a while.
    if (document.hasFocus()) this.focusArena()
    else this.pause()
  }

  mainMenu(): void {
    // An endless run only ends here; a survival run is discarded.
    if (this.game.mode === 'endless' && runPhases.includes(this.game.state)) {
      this.game.end(false)
      this.syncState()
    }
    this.controls.clear()
    this.game.state = 'menu'
    this.syncState()
    closeGameDialog(dialog('resultPanel'))
    element('hud').hidden = true
    this.toasts.hide()
    const menu = element('menu')
    menu.hidden = false
    menu.focus({ preventScroll: true })
  }

  // ---- the run

  dash(): void {
    this.sound.unlock()
    this.run.dash(this.controls.input)
  }

  transform(): void {
    this.sound.unlock()
    const { state, p, character } = this.game
    if (this.run.transform() || state !== 'playing' || p.form > 0) return
    const resource = CHARACTERS[character].resource.toLowerCase()
    this.toasts.show(`Нужен заряд 100%: ${resource}`, 2)
  }

  choose(id: string): void {
    this.sound.unlock()
    this.controls.clear()
    if (!this.run.choose(id)) return
    highlightSelected(id)
    this.showState()
    if (this.game.state === 'playing') this.focusArena()
  }

  reroll(): void {
    if (this.run.reroll()) this.showState()
  }

  pause(): void {
    this.controls.clear()
    if (this.game.pause()) this.syncState()
  }

  resume(): void {
    if (this.rankingHold || dialog('storagePanel').open) return
    this.controls.clear()
    if (!this.game.resume()) return
    this.sound.setState('playing')
    this.sound.unlock()
    this.syncState()
    this.focusArena()
  }

  /** Pauses for the ranking, or continues unless the player is busy elsewhere. */
  holdForRanking(hold: boolean): void {
    if (!hold && !this.rankingHold) return
    this.setHold(hold)
    if (hold) this.pause()
    else if (document.hasFocus()) this.resume()
  }

  private setHold(hold: boolean): void {
    this.rankingHold = hold
    element('pauseReason').hidden = !hold
  }

  rankingChanged(): void {
    this.updateStartButton()
  }

  resize(): void {
    this.renderer.resize()
    this.controls.clear()
  }

  notify(text: string): void {
    this.toasts.show(text)
  }

  private focusArena(): void {
    element('game').focus({ preventScroll: true })
  }

  // ---- Android's back button

  /** Closes the dialog over the menu, or pauses a run. An upgrade choice stays open, since the run would be lost. */
  handleBackButton(): void {
    for (const id of menuPanels) closeGameDialog(dialog(id))
    this.pause()
  }

  /**
   * Tells the site whether the back button may leave the page: only if no run would be lost without having been paused
   * first.
   */
  reportBackButton(): void {
    const { state } = this.game
    const isHeld = runPhases.includes(state) && (state !== 'paused' || isErrorDialogOpen())
    const free = isGameFailed() || !(isHeld || menuPanels.some((id) => dialog(id).open))
    if (free === this.canLeavePage) return
    this.canLeavePage = free
    postToHost({ type: 'way-back', free })
  }

  // ---- every frame

  private frame = (time: number): void => {
    if (isGameFailed()) return
    try {
      this.advanceRun(time)
      requestAnimationFrame(this.frame)
    } catch (error) {
      reportGameFailure(error)
    }
  }

  private advanceRun(time: number): void {
    const { elapsed, steps } = this.timestep.advance(time)
    const input = this.controls.sample()
    for (let step = 0; step < steps; step++) this.run.step(input)
    const inMenu = this.game.state === 'menu'
    if (inMenu) this.timestep.drain()
    else this.renderer.draw(this.game, this.run.sinceEnd)

    this.sinceHud += elapsed
    if (this.sinceHud > hudInterval) {
      this.sinceHud = 0
      if (!inMenu) updateHud(this.game)
    }
    this.handleEvents()
    this.syncState()
    this.showResultWhenDue()
    this.toasts.hideExpired(time)
  }

  private handleEvents(): void {
    const game = this.game
    for (const event of game.drainEvents()) {
      const kind = 'kind' in event ? event.kind : undefined
      this.sound.play(event.type, { character: game.character, kind })
      const notice = toastFor(event, game)
      if (notice) this.toasts.show(notice.text, notice.seconds)
    }
  }

  /** Updates the dialogs even if the state has the same name: for new offers, or another run. */
  private showState(): void {
    this.dialogs.reset()
    this.syncState()
  }

  /** Updates dialogs and sound to the game's state. */
  syncState(): void {
    const { state } = this.game
    this.sound.setState(state)
    const isNew = this.dialogs.show(this.game)
    this.reportBackButton()
    if (!isNew) return
    if (state === 'upgrade') this.controls.clear()
    if (this.run.isOver) this.closeRun()
  }

  /** Everything that the end of a run requires, except for its dialog. */
  private closeRun(): void {
    const game = this.game
    const saved = this.saved
    const isRecord = game.mode === 'survival' && game.kills > saved.bestKills
    if (isRecord) saved.bestKills = game.kills
    saved.runs += 1
    if (game.state === 'won') saved.wins += 1
    this.run.ranked?.finish()
    publishSave(saved)
    showRecords(saved)
    renderResults(game, isRecord)
    this.updateStartButton()
    this.controls.clear()
    updateHud(game)
  }

  private showResultWhenDue(): void {
    const { isOver, sinceEnd } = this.run
    const isDue = isOver && sinceEnd >= resultDelay && !dialog('resultPanel').open
    // The result would cover an error dialog that needs an answer first.
    if (isDue && !isErrorDialogOpen()) this.dialogs.interrupt('resultPanel')
  }
}
