/*
 * Finds the picture of an upgrade for a hero and puts it into an image element. The tables are
 * built once, when the module loads; `upgradeIcon` looks up the file name and returns the element
 * before its picture arrives.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { loadAsset } from '../asset-loader'
import { logGameFailure } from '../error-handling'

/**
 * Maps an upgrade's id to the middle of a file name: `endlessDamage` leads to
 * `upgrade-endless-damage.webp`.
 */
const sharedIcons: Record<string, string> = {
  critical: 'critical',
  cleave: 'cleave',
  edict: 'edict',
  knives: 'knives',
  afterimage: 'afterimage',
  armor: 'armor',
  thorns: 'thorns',
  surge: 'surge',
  speed: 'speed',
  health: 'health',
  regen: 'regen',
  magnet: 'magnet',
  dash: 'dash',
  pierce: 'pierce',
  dominion: 'dominion',
  rev: 'rev',
  blood: 'blood',
  redline: 'redline',
  endlessDamage: 'endless-damage',
  endlessHaste: 'endless-haste',
  endlessHealth: 'endless-health',
}

function weaponIcons(character: GameCharacter): Record<string, string> {
  return {
    damage: `damage-${character}`,
    range: `range-${character}`,
    rate: `rate-${character}`,
  }
}

/**
 * Later entries win, so Veyra's own `blood` must come after the shared icons.
 */
const upgradeIcons: Record<GameCharacter, Record<string, string>> = {
  torvik: { ...sharedIcons, ...weaponIcons('torvik') },
  saelis: { ...sharedIcons, ...weaponIcons('saelis') },
  veyra: { ...sharedIcons, ...weaponIcons('veyra'), blood: 'blood-veyra' },
}

/** The icon of an upgrade, which may depend on the hero. */
export function upgradeIcon(id: string, character: GameCharacter = 'torvik'): HTMLImageElement {
  if (!Object.hasOwn(upgradeIcons, character)) {
    throw new TypeError(`Неизвестный персонаж: ${character}`)
  }
  const icons = upgradeIcons[character]
  // Checks own properties, so an inherited name such as `toString` is refused too.
  if (!Object.hasOwn(icons, id)) throw new TypeError(`Неизвестное усиление: ${id}`)
  const image = new Image(256, 256)
  loadAsset(`upgrade-${icons[id]}.webp`)
    .then(({ url }) => {
      image.src = url
    })
    .catch((error) => logGameFailure('An upgrade has no picture', error))
  // The icon is decoration: the empty text and `ariaHidden` keep it from screen readers.
  image.alt = ''
  image.ariaHidden = 'true'
  image.draggable = false
  return image
}

/** Preloads a hero's icons for the first level-up. */
export function fetchUpgradeIcons(character: GameCharacter): void {
  // The images are dropped; what matters is that their assets are requested.
  for (const id of Object.keys(upgradeIcons[character])) upgradeIcon(id, character)
}
