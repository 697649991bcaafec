import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import type { PlayerElements } from '../media/use-player-elements'
import type { PlayerMedia } from '../media/use-player-media'
import type { PlayerInteraction } from './interaction/use-kodik-player-interaction-model'

/** The state and actions that all players share. */
export interface PlayerParts {
  elements: PlayerElements
  /** Playback state and actions. */
  media: PlayerMedia
  /** Gestures, keys, fullscreen, and the visibility of the controls. */
  interaction: PlayerInteraction
  playbackRate: PlayerPlaybackRate
  setPlaybackRate: (rate: PlayerPlaybackRate) => void
}
