/*
 * Ties the audio settings to one storage key and one check, applied on reading and writing alike.
 */
import { isPlayerAudioSettings } from '@/shared/contracts/player-settings.contract'
import { storedRecord } from './stored-record'

export const { read: readAudioSettings, write: writeAudioSettings } = storedRecord(
  'vantik_player_audio',
  isPlayerAudioSettings,
  'Некорректный формат настроек звука',
)
