/*
 * Builds the page's objects and connects buttons, window events and host messages to the game
 * session. openGame waits for the save before it creates the session, and attaches the handlers
 * only then, so they can count on a session. Click, press and window handlers pass through
 * guardGameAction, which turns an uncaught error into the end of the game. The session itself
 * decides whether an action fits the current state, so the handlers call it without asking.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { HollowReaverSave } from '@/shared/contracts/hollow-reaver.contract'
import { onHostMessage } from './bridge/messages'
import { restoreSave } from './bridge/saves'
import { closeGameDialog, preventGameDialogClose } from './dialogs'
import type { GameMode } from './engine/balance'
import { guardGameAction, logGameFailure, setGameFailureCleanup } from './error-handling'
import { GameSession } from './game-session'
import { Renderer } from './scene/renderer'
import { AudioSettings } from './screens/audio-settings'
import { element } from './screens/dom'
import { modeButtons, rosterCards } from './screens/menu'
import { wireRankingPanel } from './screens/ranking-panel'
import { Sound } from './sound/audio'
import { AUDIO_DEFAULTS } from './sound/audio-config'

const initialSave: HollowReaverSave = {
  character: 'torvik',
  bestKills: 0,
  wins: 0,
  runs: 0,
  sound: true,
  ...AUDIO_DEFAULTS,
  musicMuted: false,
  effectsMuted: false,
}

const dialog = (id: string) => element(id, HTMLDialogElement)

function onClick(target: HTMLElement, act: () => unknown): void {
  // The result of act is passed on, so that guardGameAction also catches a rejected promise, as
  // from the async start.
  target.addEventListener('click', guardGameAction(act))
}

/**
 * For buttons that are pressed during a fight: they react at once, also to a second finger, which causes no click, and
 * leave the keyboard focus in the arena.
 */
function onPress(target: HTMLElement, act: () => unknown): void {
  // act has to be synchronous here: its result is dropped, so a rejected promise would not end the
  // game. Button 0 is the left mouse button or a touch.
  const press = guardGameAction((event: PointerEvent) => {
    if (event.button === 0) act()
  })
  target.addEventListener('pointerdown', press)
  target.addEventListener('mousedown', (event) => event.preventDefault())
  // A click without a pointer comes from the keyboard or a screen reader.
  const click = guardGameAction((event: MouseEvent) => {
    // A click by mouse or touch has a detail of at least 1 and has already acted on pointerdown.
    if (event.detail === 0) act()
  })
  target.addEventListener('click', click)
}

/** Starts the game's page. Its controls work once the site has sent the save. */
export async function openGame(): Promise<void> {
  const sound = new Sound(element('music', HTMLAudioElement))
  let play: GameSession | undefined
  // Registered before the renderer is built, so that it is in place for failures during the start.
  // play stays undefined until the save has arrived.
  setGameFailureCleanup(() => {
    sound.setBackground(true)
    play?.reportBackButton()
  })
  const renderer = new Renderer(element('game', HTMLCanvasElement))
  const saved = await restoreSave(initialSave, () => play?.pause())
  // The settings and the session get the same object, and the session publishes it whole. With
  // separate copies their values could drift apart.
  new AudioSettings(sound, saved)
  play = new GameSession(sound, renderer, saved)
  wireMenu(play)
  wireRun(play)
  wireFullscreen(play)
  wireWindow(play, sound)
  wireRankingPanel({
    onAuth: (status) => play.menu.showAuth(status),
    onHold: (hold) => play.holdForRanking(hold),
    // The start button depends on whether the last run is saved, which can change together with
    // the status.
    onStatus: () => play.rankingChanged(),
  })
  onHostMessage(({ type }) => {
    if (type === 'back') play.handleBackButton()
  })
  play.open()
}

function wireMenu(play: GameSession): void {
  for (const card of rosterCards()) {
    onClick(card, () => play.selectCharacter(card.dataset['character'] as GameCharacter))
  }
  for (const button of modeButtons()) {
    onClick(button, () => play.selectMode(button.dataset['mode'] as GameMode))
  }
  for (const [open, panel, close] of [
    ['howButton', 'helpPanel', 'closeHelp'],
    ['settingsButton', 'settingsPanel', 'closeSettings'],
  ] as const) {
    onClick(element(open), () => play.dialogs.open(panel))
    onClick(element(close), () => closeGameDialog(dialog(panel)))
  }
  // Depending on the state of the hero's files, this begins a run or retries a failed load.
  onClick(element('start'), () => play.start())
}

function wireRun(play: GameSession): void {
  onPress(element('dash'), () => play.dash())
  onPress(element('transform'), () => play.transform())
  onPress(element('pause'), () => play.pause())
  onClick(element('resume'), () => play.resume())
  onClick(element('returnMenu'), () => play.mainMenu())
  onClick(element('rerollUpgrades'), () => play.reroll())
  onClick(element('replay'), () => play.start())
  onClick(element('resultMenu'), () => play.mainMenu())
  // Only the pause dialog comes with an action, which is to resume. The two below need a decision
  // by button.
  preventGameDialogClose(
    dialog('pausePanel'),
    guardGameAction(() => play.resume()),
  )
  preventGameDialogClose(dialog('upgradePanel'))
  preventGameDialogClose(dialog('resultPanel'))
}

function wireFullscreen(play: GameSession): void {
  const button = element('fullscreen')
  button.hidden = !document.fullscreenEnabled
  // Handles its own errors: a browser may refuse full screen, and the rejected promise would
  // otherwise end the game.
  onClick(button, async () => {
    try {
      if (document.fullscreenElement) await document.exitFullscreen()
      else await element('shell').requestFullscreen()
    } catch (error) {
      logGameFailure('Full screen refused', error)
      play.notify('Не удалось открыть полный экран. Попробуй ещё раз.')
    }
  })
}

function wireWindow(play: GameSession, sound: Sound): void {
  const listen = (target: EventTarget, type: string, act: () => void) =>
    target.addEventListener(type, guardGameAction(act))
  const resumeSound = () => sound.setBackground(document.hidden)
  // Coming back restores only the sound; the run stays paused until it is resumed.
  const leave = () => {
    play.pause()
    sound.setBackground(true)
  }
  listen(window, 'blur', leave)
  listen(window, 'focus', resumeSound)
  listen(document, 'visibilitychange', () => (document.hidden ? leave() : resumeSound()))
  listen(window, 'pagehide', () => sound.setBackground(true))
  listen(window, 'pageshow', resumeSound)
  listen(window, 'resize', () => play.resize())
}
