/*
 * Fills the result screen from a finished run. The title, advice and statistics depend on the mode
 * and on whether the run was won.
 */
import type { GameState } from '../engine/state'
import { create, element } from './dom'
import { formatTime } from './format-time'

function title({ mode, state }: GameState): string {
  // An endless run gets this title whatever its final state.
  if (mode === 'endless') return 'Ночь запомнит тебя'
  return state === 'won' ? 'Рассвет твой' : 'Контракт разорван'
}

function statistics(game: GameState): [label: string, value: string][] {
  const time = formatTime(game.time)
  return game.mode === 'endless'
    ? [
        ['ОЧКИ', String(game.score)],
        ['ВРЕМЯ', time],
        ['БОССЫ', String(game.bossesKilled)],
      ]
    : [
        ['ВРЕМЯ', time],
        ['ДЕМОНОВ', String(game.kills)],
        ['УРОВЕНЬ', String(game.level)],
      ]
}

export function renderResults(game: GameState, isRecord: boolean): void {
  element('resultTitle').textContent = title(game)
  // Any state except `won` gets the advice, endless runs included.
  element('resultCopy').textContent =
    game.state === 'won'
      ? 'Босс повержен. Сегодня город увидит солнце.'
      : 'Выбери другие усиления. Держись в движении. Попробуй ещё раз.'
  // Replaces the previous run's figures instead of adding to them.
  element('resultStats').replaceChildren(
    ...statistics(game).map(([label, value]) =>
      create('div', '', create('dt', '', label), create('dd', 'num', value)),
    ),
  )
  element('newRecord').hidden = !isRecord
  // Announces the kills in both modes, though endless statistics leave them out.
  element('liveStatus').textContent = `${title(game)}. Убито демонов: ${game.kills}`
}
