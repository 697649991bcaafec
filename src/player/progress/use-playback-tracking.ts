import type { RefObject } from 'react'
import type {
  PlayerEpisode,
  PlayerProvider,
  PlayerSeason,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePlaybackPositionCapture } from './use-playback-position-capture'
import type { PlaybackPositionStore } from './use-playback-position-store'
import { useWatchProgressReporter } from './use-watch-progress-reporter'

interface PlaybackTrackingOptions {
  positionStorage: PlaybackPositionStore
  provider: PlayerProvider
  animeId: number
  video: HTMLVideoElement | null
  /** The address of the bound media. */
  mediaSource: string | undefined
  pendingSeekRef: RefObject<number | null>
  translation: PlayerTranslation | undefined
  season: PlayerSeason | undefined
  episode: PlayerEpisode | undefined
}

/** Keeps a signed-in viewer's place, and has their time counted. */
export function usePlaybackTracking(options: PlaybackTrackingOptions): void {
  const { positionStorage, video, mediaSource, translation, season, episode } = options
  const isSignedIn = useAuthSession().status === 'authenticated'
  usePlaybackPositionCapture({
    video,
    pendingSeekRef: options.pendingSeekRef,
    mediaSource,
    episode:
      translation && season && episode
        ? {
            sourceToken: episode.source_token,
            sourceId: episode.source_id,
            seasonNumber: season.number,
            episodeNumber: episode.number,
          }
        : null,
    enabled: isSignedIn,
    save: positionStorage.save,
    onCapture: positionStorage.capture,
  })
  useWatchProgressReporter({
    enabled: isSignedIn && translation?.episode_numbering === 'title',
    video,
    animeId: options.animeId,
    provider: options.provider,
    sourceId: episode?.source_id,
    mediaSource,
    episodeNumber: episode?.number,
  })
}
