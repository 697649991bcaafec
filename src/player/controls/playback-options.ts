/*
 * Holds the playback rates and turns a quality into its label: `720` becomes `720p`.
 */
import type { PlayerPlaybackRate } from '@/shared/contracts/player-catalog.contract'

export const playbackRates: readonly PlayerPlaybackRate[] = [0.75, 1, 1.25, 1.5, 2]

export function qualityLabel(quality: string): string {
  return quality === 'original' ? 'Исходное' : `${quality}p`
}
