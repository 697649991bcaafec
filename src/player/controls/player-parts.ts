import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'
import type { PlayerElements } from '../media/use-player-elements'
import type { PlayerMedia } from '../media/use-player-media'
import type { PlayerInteraction } from './interaction/use-kodik-player-interaction-model'

/** What every player of the site has. Its frame, its bar and their controls take from it what they need. */
export interface PlayerParts {
  elements: PlayerElements
  /** What the video does, and what can be done to it. */
  media: PlayerMedia
  /** What the viewer does with the picture, and what answers. */
  interaction: PlayerInteraction
  playbackRate: PlayerPlaybackRate
  setPlaybackRate: (rate: PlayerPlaybackRate) => void
}
