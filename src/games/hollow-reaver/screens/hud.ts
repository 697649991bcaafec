/*
 * Copies the state of a run into the page's heads-up display. `updateHud` hands the same game
 * object to one function for each area, which turns numbers into labels and bar widths and passes
 * them to `setText`, `setStyle` and `setFill`. Those find their elements through a shared cache
 * and compare before they write, so frequent calls stay cheap. The game state is read here and not
 * changed.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { CHARACTERS, COMBAT, RUN_SECONDS } from '../engine/balance'
import type { GameState } from '../engine/state'
import { formatTime } from './format-time'

/** The health bar turns red below this share. */
const lowHealth = 0.3
/** The first hint is shown for this many seconds of a run. */
const tutorialTime = 9

/**
 * Elements stay here once found, so replacing one in the page under the same id would leave
 * updates going to the old one.
 */
const elements = new Map<string, HTMLElement>()
const coarsePointer = matchMedia('(pointer:coarse)')

function hudElement(id: string): HTMLElement {
  const known = elements.get(id) ?? document.getElementById(id)
  if (!known) throw new Error(`Не найден элемент HUD: ${id}`)
  elements.set(id, known)
  return known
}

// Writes only changed values: an unchanged display causes no layout.

function setText(id: string, text: string): void {
  const target = hudElement(id)
  if (target.textContent !== text) target.textContent = text
}

/**
 * Takes the hyphenated CSS name, such as `background-color`. The comparison is with the text that
 * the browser returns, so a value that it spells differently would be written again at every call.
 */
function setStyle(id: string, property: string, value: string): void {
  const { style } = hudElement(id)
  if (style.getPropertyValue(property) !== value) style.setProperty(property, value)
}

/**
 * Rounds to a tenth of a percent, so smaller changes write nothing: 0.4567 becomes 457 tenths,
 * then 45.7%. The share isn't limited here.
 */
function setFill(id: string, share: number): void {
  setStyle(id, 'width', `${Math.round(1000 * share) / 10}%`)
}

/** Runs ten times a second. */
export function updateHud(game: GameState): void {
  showPlayer(game)
  showClock(game)
  showDash(game)
  showForm(game)
  showBoss(game)
  setStyle('tutorial', 'opacity', game.time < tutorialTime ? '1' : '0')
}

function showPlayer({ p, level, xp, nextXp }: GameState): void {
  const health = p.hp / p.maxHp
  // Rounds up, so a hero with 0.2 health left sees 1 instead of 0.
  setText('hpText', `${Math.ceil(p.hp)} / ${p.maxHp}`)
  setFill('hpFill', health)
  setStyle('hpFill', 'background-color', health < lowHealth ? 'var(--red)' : 'var(--cyan)')
  setFill('xpFill', Math.min(1, xp / nextXp))
  setText('levelText', `УРОВЕНЬ ${String(level).padStart(2, '0')}`)
}

function phaseLabel({ mode, time, bossKilled }: GameState): string {
  if (mode === 'endless') return 'БЕСКОНЕЧНАЯ НОЧЬ'
  return time >= RUN_SECONDS && !bossKilled ? 'ПОБЕДИ БОССА' : 'ДО РАССВЕТА'
}

function showClock(game: GameState): void {
  const endless = game.mode === 'endless'
  // Survival counts down. Past `RUN_SECONDS` the difference is negative, and `formatTime` turns it
  // into 00:00.
  setText('timer', formatTime(endless ? game.time : RUN_SECONDS - game.time))
  setText('phaseLabel', phaseLabel(game))
  setText('scoreLabel', endless ? 'Очки' : 'Демонов')
  setText('kills', String(endless ? game.score : game.kills))
}

function showDash({ p, state }: GameState): void {
  const ready = coarsePointer.matches ? 'ГОТОВ' : 'ПРОБЕЛ'
  setText('dashLabel', p.dashCd > 0 ? `${p.dashCd.toFixed(1)} СЕК.` : ready)
  // The bar fills as the cooldown runs out: 0.5 left of 2 gives 75%.
  setFill('dashFill', 1 - p.dashCd / p.dashMax)
  hudElement('dash').toggleAttribute('disabled', state !== 'playing' || p.dashCd > 0)
}

function formLabel(character: GameCharacter, blood: number, form: number): string {
  if (form > 0) return `${Math.ceil(form)} СЕК. ${character === 'veyra' ? 'ПРИКАЗА' : 'СИЛЫ'}`
  if (blood >= COMBAT.bloodCapacity) return 'ЗАПУСТИТЬ: E'
  // Rounds down, so 99.7 reads as 99.
  return `${CHARACTERS[character].resource} ${Math.floor(blood)}%: E`
}

function showForm({ p, character }: GameState): void {
  const { title, ability } = CHARACTERS[character]
  const name = p.form > 0 ? title : ability
  setText('bloodTitle', name === 'КРОВАВЫЙ АРСЕНАЛ' ? 'АРСЕНАЛ КРОВИ' : name)
  setText('bloodLabel', formLabel(character, p.blood, p.form))
  // While a form is active, the bar displays its remaining time; otherwise it displays the
  // collected blood.
  setFill('bloodFill', p.form > 0 ? p.form / p.formDuration : p.blood / COMBAT.bloodCapacity)
  const { classList } = hudElement('transform')
  classList.toggle('ready', p.blood >= COMBAT.bloodCapacity && p.form <= 0)
  classList.toggle('active', p.form > 0)
}

function showBoss(game: GameState): void {
  // If several bosses are alive, the first in the list gets the bar.
  const boss = game.enemies.find((enemy) => enemy.type === 'boss' && enemy.hp > 0)
  hudElement('bossHud').hidden = boss === undefined
  if (boss?.type !== 'boss') return
  setText('bossName', game.mode === 'endless' ? `${boss.name}: Волна ${boss.wave}` : boss.name)
  setFill('bossFill', boss.hp / boss.maxHp)
  // Rounds up, so a boss with 3 of 1000 health still has 1%.
  setText('bossPercent', `${Math.ceil((100 * boss.hp) / boss.maxHp)}%`)
}
