/*
 * Keeps the player settings under one storage key, validated both ways. Defaults replace only a
 * missing record; an invalid one throws, so callers must handle that.
 */
import { isPlayerSettings, type PlayerSettings } from '@/shared/contracts/player-settings.contract'
import { storedRecord } from './stored-record'

export type { PlayerSettings }

export const defaultPlayerSettings: PlayerSettings = {
  op: false,
  ed: false,
  filler: false,
  autoNext: true,
}

const stored = storedRecord(
  'vantik_player_autoskip',
  isPlayerSettings,
  'Некорректный формат настроек плеера',
)

export const readPlayerSettings = (): PlayerSettings => stored.read() ?? defaultPlayerSettings
export const writePlayerSettings = stored.write
