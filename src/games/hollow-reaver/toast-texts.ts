/*
 * Turns game events into short messages with a duration in seconds, worded by hero and mode.
 * toastFor picks the text by event type and returns undefined for events that need none.
 */
import type { GameCharacter } from '@/shared/contracts/games.contract'
import { CHARACTERS, COMBAT, RUN_SECONDS } from './engine/balance'
import type { GameEvent, GameState } from './engine/state'
import { element } from './screens/dom'

const formCalls: Record<GameCharacter, string> = {
  torvik: 'Полный газ!',
  saelis: 'Кровавый веер',
  veyra: 'Демоны выполняют приказ',
}

/**
 * Outside endless mode, a boss that dies before RUN_SECONDS leaves the player to survive the
 * remaining time; at exactly RUN_SECONDS the contract counts as done.
 */
function bossFallen({ mode, time }: GameState): string {
  if (mode === 'endless') return 'Босс повержен. Ночь продолжается.'
  return time >= RUN_SECONDS ? 'Контракт выполнен' : 'Демон повержен. Доживи до рассвета!'
}

/** The message for an event. */
export function toastFor(
  event: GameEvent,
  game: GameState,
): { text: string; seconds: number } | undefined {
  const { title, resource } = CHARACTERS[game.character]
  switch (event.type) {
    case 'boss': {
      const hint = game.mode === 'endless' ? `Волна ${event.wave}` : 'Уклоняйся от его рывка'
      return { text: `${event.name}: ${hint}`, seconds: 5 }
    }
    case 'bossDead':
      return { text: bossFallen(game), seconds: 4 }
    case 'transform':
      return { text: `${title}: ${formCalls[game.character]}`, seconds: 3 }
    case 'pickup': {
      // Other pickups, and blood below capacity, give no message.
      const charged = event.kind === 'blood' && game.p.blood >= COMBAT.bloodCapacity
      // The ability's button already shows that it is ready.
      if (!charged || element('transform').classList.contains('ready')) return undefined
      return { text: `${resource} 100%: Нажми E или ◆`, seconds: 3 }
    }
    default:
      return undefined
  }
}
