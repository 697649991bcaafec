/*
 * Connects one video element and the selected episode to three hooks: one captures and saves the
 * position, one picks up a position from another device, and one reports watch time. The catalogue
 * supplies the episode, its media URL and any pending seek, and the position store receives the
 * captured positions. Position capture runs for guests too, while the other two hooks need a
 * signed-in viewer.
 */
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { useCrossDeviceResume } from './position/use-cross-device-resume'
import { usePlaybackPositionCapture } from './position/use-playback-position-capture'
import type { PlaybackPositionStore } from './position/use-playback-position-store'
import { useWatchProgressReporter } from './watch-time/use-watch-progress-reporter'

interface PlaybackTrackingOptions {
  animeId: number
  provider: PlayerProvider
  video: HTMLVideoElement | null
  catalog: PlayerCatalogModel
  positionStore: PlaybackPositionStore
  /** The position is the room's then. */
  inRoom: boolean
}

/** Saves the viewer's position, and reports the watch time of signed-in viewers. */
export function usePlaybackTracking(options: PlaybackTrackingOptions): void {
  const { animeId, provider, video, catalog, positionStore } = options
  const { currentTranslation, currentEpisode: episode } = catalog
  const mediaUrl = catalog.currentSource?.src
  // Has no sign-in check, because the store's save updates the cached list for everybody and goes
  // to the server only when it has a user ID.
  usePlaybackPositionCapture({
    video,
    mediaUrl,
    pendingSeekRef: catalog.pendingSeekRef,
    selection: catalog.activeSelection,
    sourceToken: episode?.source_token,
    onStart: positionStore.start,
    save: positionStore.save,
    onCapture: positionStore.capture,
  })
  const isSignedIn = useAuthSession().status === 'authenticated'
  useCrossDeviceResume({ video, positionStore, enabled: isSignedIn && !options.inRoom })
  // Only title-wide numbering is accepted, since the reporter sends the episode number without a
  // season.
  useWatchProgressReporter({
    animeId,
    provider,
    video,
    mediaUrl,
    enabled: isSignedIn && currentTranslation?.episode_numbering === 'title',
    sourceId: episode?.source_id,
    episodeNumber: episode?.number,
  })
}
