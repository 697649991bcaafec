/*
 * Draws the choices made before a run and keeps them in `Menu`: the hero, the mode and the last
 * known account status. A choice is stored first and then drawn by `showHero` or `showMode`, which
 * rewrite their parts of the page completely. Pictures arrive later through CSS custom properties,
 * so drawing doesn't wait for them.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { HollowReaverSave } from '@/shared/contracts/hollow-reaver.contract'
import { loadAsset } from '../asset-loader'
import { CHARACTERS, type Character, type GameMode, MODES } from '../engine/balance'
import { logGameFailure } from '../error-handling'
import type { HeroAssets } from '../hero-assets'
import { create, element } from './dom'

const tutorials: Record<GameCharacter, [first: string, hint: string]> = {
  torvik: ['Двигайся. Секиры атакуют сами.', 'Собирай ◇ опыт и ◆ кровь'],
  saelis: ['Двигайся. Кровавые копья атакуют сами.', 'Собирай ◇ опыт и ◆ кровь'],
  veyra: ['Двигайся. Метки выбирают цели сами.', 'Собирай опыт и влияние. E — подчинение.'],
}

/** Passes a picture to the styles, which can't load it themselves. */
function loadPicture(property: string, file: string): void {
  // Nothing waits for this. If loading fails, the error is logged and the property keeps its
  // former value, if it had one.
  loadAsset(file)
    .then(({ url }) => {
      document.documentElement.style.setProperty(property, `url(${url})`)
    })
    .catch((error) => logGameFailure('The menu lacks a picture', error))
}
/**
 * The property is named after the hero's id, so the styles must use the same names.
 */
const loadBackdrop = ({ id, art }: Character) => loadPicture(`--${id}`, art)

/**
 * The page is searched again at each call, and the list returned doesn't follow later changes.
 */
export const rosterCards = () => document.querySelectorAll<HTMLElement>('.roster-card')
export const modeButtons = () => document.querySelectorAll<HTMLElement>('[data-mode]')

/** Shows the hero everywhere on the page: backdrop, roster, portrait, tutorial. */
function showHero(character: GameCharacter): void {
  const { summary, name } = CHARACTERS[character]
  document.body.dataset['character'] = character
  element('hunterLetter').dataset['character'] = character
  element('characterSummary').textContent = summary
  element('hunterName').textContent = name
  for (const card of rosterCards()) {
    const chosen = card.dataset['character'] === character
    card.classList.toggle('selected', chosen)
    // The attribute needs the words "true" or "false", so the boolean becomes a string.
    card.ariaPressed = String(chosen)
  }
  const [first, hint] = tutorials[character]
  element('tutorial').replaceChildren(first, create('br'), create('span', '', hint))
}

function showMode(mode: GameMode, authStatus: string): void {
  for (const button of modeButtons()) {
    button.ariaPressed = String(button.dataset['mode'] === mode)
  }
  element('modeCopy').textContent = MODES[mode].description
  element('records').hidden = mode === 'endless'
  const hint = element('rankingHint')
  // The hint concerns endless runs, since those are ranked, and goes away once the player is
  // signed in.
  hint.hidden = mode !== 'endless' || authStatus === 'authenticated'
  // Any status except `guest` gets the waiting text, including the initial `loading`.
  hint.textContent =
    authStatus === 'guest'
      ? 'Войди в аккаунт, чтобы твой рекорд попал в рейтинг.'
      : 'Проверяем аккаунт для рейтинга…'
}

export function showRecords({ bestKills, wins }: HollowReaverSave): void {
  // Zero means that there is no record yet, so a dash replaces it; zero wins are written as 0.
  element('bestKills').textContent = bestKills === 0 ? '—' : String(bestKills)
  element('wins').textContent = String(wins)
}

/** Settings that the player chooses before a run. */
export class Menu {
  character: GameCharacter
  mode: GameMode = 'survival'
  private readonly assets: HeroAssets
  private authStatus = 'loading'

  constructor(character: GameCharacter, assets: HeroAssets) {
    this.assets = assets
    this.character = character
    for (const hero in CHARACTERS) loadPicture(`--${hero}-portrait`, `${hero}-portrait.webp`)
    this.chooseCharacter(character)
    // Draws the mode with the status `loading`, which stays until `showAuth` brings another.
    this.chooseMode(this.mode)
  }

  chooseCharacter(character: GameCharacter): void {
    this.character = character
    showHero(character)
    // The chosen hero's backdrop is requested at once. The full set follows after this hero's
    // assets, so it doesn't compete with them.
    loadBackdrop(CHARACTERS[character])
    // The other heroes' pictures load in advance.
    void this.assets.load(character).then(() => Object.values(CHARACTERS).forEach(loadBackdrop))
  }

  chooseMode(mode: GameMode): void {
    this.mode = mode
    showMode(mode, this.authStatus)
  }

  /** Shows whether an endless run would be ranked. */
  showAuth(status: string): void {
    // Kept so that a later change of mode draws the hint for the same status.
    this.authStatus = status
    showMode(this.mode, status)
  }
}
