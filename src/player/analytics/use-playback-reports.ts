/*
 * Connects the three playback reports to the player's state: viewing time, failures and play
 * starts. All three get the same title and selection from one render, so their events agree on the
 * episode. The caller must run the returned callback while the video still has its state from
 * before the toggle.
 */
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { PlayerFailure } from '../common/player-failure'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { usePlayStartReport } from './use-play-start-report'
import { usePlaybackFailureReport } from './use-playback-failure-report'
import { useViewingTimeReport } from './use-viewing-time-report'

interface PlaybackReportsInput {
  animeId: number
  provider: PlayerProvider
  video: HTMLVideoElement | null
  catalog: Pick<
    PlayerCatalogModel,
    'currentSource' | 'activeSelection' | 'status' | 'catalogError' | 'sourceFailure'
  >
  media: { mediaFailure: PlayerFailure | null }
}

/** Sends playback analytics. Returns the callback to run before the viewer toggles playback. */
export function usePlaybackReports(input: PlaybackReportsInput): () => void {
  const { animeId, provider, video, catalog, media } = input
  const { currentSource, activeSelection: selection, sourceFailure } = catalog
  const { mediaFailure } = media
  const watched = { animeId, provider, video, currentSource, selection }
  // Viewing time is switched off by a source or media failure. A catalog error doesn't switch it
  // off here; it goes to the failure report alone.
  useViewingTimeReport({ ...watched, enabled: !sourceFailure && !mediaFailure })
  usePlaybackFailureReport({
    animeId,
    provider,
    selection,
    sourceFailure,
    mediaFailure,
    catalogStatus: catalog.status,
    catalogError: catalog.catalogError,
  })
  return usePlayStartReport(watched)
}
