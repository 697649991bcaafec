/*
 * Builds the contents of the level-up dialog from the game state. `renderUpgradePanel` replaces
 * the stats, the list of taken upgrades and the offers, so it can run again for a new set of
 * offers. Clicking an offer passes its id to `choose`, and the same id on the card lets
 * `highlightSelected` find it afterwards.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import type { GameState } from '../engine/state'
import type { Effects, Upgrade } from '../engine/upgrade-catalog'
import { getUpgrade, type UpgradeView } from '../engine/upgrades'
import { guardGameAction } from '../error-handling'
import { create, element } from './dom'
import { upgradeIcon } from './upgrade-icons'

const oneDecimal = new Intl.NumberFormat('ru', { maximumFractionDigits: 1 })

/** Fills the level-up dialog with the hero's stats, upgrades and offers. */
export function renderUpgradePanel(game: GameState, choose: (id: string) => void): void {
  element('upgradeStats').replaceChildren(...stats(game))
  renderBuild(game)
  element('upgradeChoices').replaceChildren(
    ...game.offers.map((offer, index) => offerCard(game, offer, index, choose)),
  )
  element('rerollUpgrades', HTMLButtonElement).disabled = game.rerolls === 0
  element('rerollCount').textContent = String(game.rerolls)
  element('rerollRemaining').textContent = `Осталось замен: ${game.rerolls}`
}

/** Highlights the selected card while the dialog closes. */
export function highlightSelected(id: string): void {
  const cards = element('upgradeChoices').children
  // Goes through all the cards, so a mark on another card is removed as well.
  for (const card of cards) card.classList.toggle('taken', card.getAttribute('data-upgrade') === id)
}

function stats({ p, character }: GameState): HTMLElement[] {
  const stat = (icon: HTMLImageElement, label: string, value: string, unit = '') =>
    create(
      'div',
      '',
      icon,
      create('dt', '', label),
      create('dd', 'num', create('b', '', value), unit && ` ${unit}`),
    )
  // Health is rounded up. The attack rate is stored as an interval, so 0.4 becomes 2.5 attacks a
  // second, written "2,5" in Russian format. Armour is a share: 0.25 gives 25%.
  return [
    stat(upgradeIcon('health'), 'Здоровье', String(Math.ceil(p.hp)), `из ${p.maxHp}`),
    stat(upgradeIcon('damage', character), 'Урон', String(Math.round(p.damage))),
    stat(upgradeIcon('rate'), 'Скорость атак', oneDecimal.format(1 / p.rate), 'в сек.'),
    stat(upgradeIcon('armor'), 'Защита', `${Math.round(p.armor * 100)}%`),
  ]
}

function renderBuild({ upgrades, character }: GameState): void {
  const taken = Object.entries(upgrades)
  element('currentBuild').hidden = taken.length === 0
  // Counts different upgrades, not their ranks.
  element('buildCount').textContent = String(taken.length)
  element('upgradeBuild').replaceChildren(
    ...taken.map(([id, rank]) => buildEntry(character, id, rank)),
  )
}

function buildEntry(character: GameCharacter, id: string, rank: number): HTMLLIElement {
  const upgrade = getUpgrade(id, character)
  return create(
    'li',
    '',
    upgradeIcon(id, character),
    create('b', '', upgrade.name),
    create('span', 'rank', rankLabel(upgrade, rank), rankPips(upgrade, rank)),
    create('p', '', upgrade.describe(effectsAt(upgrade, rank))),
  )
}

/** The total effects of several ranks. */
function effectsAt(upgrade: Upgrade, rank: number): Effects {
  // Effects grow evenly with rank: an amount of 5 at rank 3 gives 15.
  const amounts = Object.entries(upgrade.effects).map(([stat, amount]) => [stat, amount * rank])
  return Object.fromEntries(amounts)
}

function rankLabel({ cap }: Upgrade, rank: number): string {
  // A `cap` of null means that the upgrade has no highest rank.
  return cap === null ? `Уровень ${rank}` : `Уровень ${rank} из ${cap}`
}

function rankPips({ cap }: Upgrade, rank: number): HTMLElement {
  // With a cap of 5 and rank 2, the first two of five pips are filled. Without a cap there are
  // none.
  const pips = Array.from({ length: cap ?? 0 }, (_, index) =>
    create('i', index < rank ? 'filled' : ''),
  )
  const row = create('span', 'pips', ...pips)
  row.ariaHidden = 'true'
  return row
}

function offerCard(
  { upgrades, character }: GameState,
  offer: UpgradeView,
  index: number,
  choose: (id: string) => void,
): HTMLButtonElement {
  // An upgrade not taken yet has no entry, which counts as rank 0.
  const owned = upgrades[offer.id] ?? 0
  // Must agree with `offerKeys` in the controls, where `Digit1` takes the offer with index 0.
  const key = String(index + 1)
  // Displays the rank that the player would reach: with two ranks owned, the card says 3.
  const rank = create('span', 'rank', rankLabel(offer, owned + 1), rankPips(offer, owned + 1))
  rank.id = `upgradeRank${index}`
  const card = create(
    'button',
    'offer',
    upgradeIcon(offer.id, character),
    create('kbd', '', key),
    create('b', '', offer.name),
    create('p', '', offer.detail),
    create('span', 'novelty', owned > 0 ? 'Улучшение' : 'Новое'),
    rank,
  )
  // Without this, a button inside a form would submit it.
  card.type = 'button'
  card.dataset['upgrade'] = offer.id
  card.ariaLabel = `${offer.name}: ${offer.detail}`
  // The label replaces the card's own text for screen readers, so the rank has to be linked
  // separately.
  card.setAttribute('aria-describedby', rank.id)
  card.setAttribute('aria-keyshortcuts', key)
  card.addEventListener(
    'click',
    guardGameAction(() => choose(offer.id)),
  )
  return card
}
