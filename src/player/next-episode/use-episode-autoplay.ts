import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import { isMediaBindingCurrent, subscribeMediaBinding } from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'
import { subscribeMediaEvents } from '../media/media-events'
import { readMediaSnapshot } from '../media/media-snapshot'
import { getRemotePlayback } from '../media/remote-playbacks'
import type { PlayerMedia } from '../media/use-player-media'
import { autoplay } from './autoplay'

interface EpisodeAutoplayOptions {
  video: HTMLVideoElement | null
  media: Pick<PlayerMedia, 'togglePlayback' | 'applyPendingSeek' | 'videoError'>
  catalog: PlayerCatalogModel
  /** The episode can't be played, or not from its saved position. */
  failed: boolean
  /** The room controls playback then. */
  inRoom: boolean
}

/**
 * Remembers whether the video should play while it can't yet: it is loading, or seeking to the saved position. Each
 * new source then starts or stays paused accordingly.
 */
export function useEpisodeAutoplay(options: EpisodeAutoplayOptions) {
  const { video, media, catalog, failed, inRoom } = options
  const { activeSelection, currentSource, pendingSeekRef } = catalog
  const [isWaitingToPlay, setWaitingToPlay] = useState(false)
  const isStarting = isWaitingToPlay && activeSelection !== null && !failed

  function canStart(element: HTMLVideoElement): boolean {
    const sourceId = activeSelection?.source_id
    if (!isMediaBindingCurrent(element, sourceId, currentSource?.src)) return false
    if (getRemotePlayback(element)) return readMediaSnapshot(element).ready
    if (element.readyState < HTMLMediaElement.HAVE_FUTURE_DATA) return false
    return media.applyPendingSeek() && pendingSeekRef.current === null && !element.seeking
  }

  const tryToStart = useEffectEvent((element: HTMLVideoElement) => {
    if (!canStart(element)) return
    setWaitingToPlay(false)
    void autoplay(element)
  })
  useEffect(() => {
    if (!isStarting || !video || !currentSource) return
    // With `preload="metadata"`, Safari never fires "canplay".
    video.preload = 'auto'
    const startIfReady = () => tryToStart(video)
    const unsubscribeMedia = subscribeMediaEvents(video, ['canplay', 'seeked'], startIfReady)
    const unsubscribeBinding = subscribeMediaBinding(video, startIfReady)
    return () => {
      unsubscribeMedia()
      unsubscribeBinding()
    }
  }, [isStarting, video, currentSource])

  function playWhenReady(): void {
    if (!inRoom) setWaitingToPlay(true)
  }

  const { videoError } = media
  // Reads the intent from the old source while the element still has it. A source that failed was to play, too.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for every change of the source
  useLayoutEffect(() => {
    if (!video || inRoom) return
    return () => {
      if (readMediaSnapshot(video).isPlayRequested || videoError) setWaitingToPlay(true)
    }
  }, [video, inRoom, currentSource, videoError])

  function selectEpisodeInSeason(season: number, episode: number): boolean {
    const isSelected = catalog.selectEpisodeInSeason(season, episode)
    if (isSelected) playWhenReady()
    return isSelected
  }

  /** Defers "play" until the video can start at its position. Returns whether it does. */
  function deferPlay(): boolean {
    const canDefer = video?.paused && !getRemotePlayback(video) && !inRoom
    if (!canDefer || !activeSelection || (currentSource && media.applyPendingSeek())) return false
    playWhenReady()
    return true
  }

  return {
    /** The video will start as soon as it can. */
    isStarting,
    deferPlay,
    togglePlayback(): void {
      if (isStarting && video) {
        setWaitingToPlay(false)
        void applyMediaCommand(video, { playing: false })
      } else if (!deferPlay()) media.togglePlayback()
    },
    /** Selecting an episode starts it, and so does a retry. */
    catalog: {
      ...catalog,
      selectEpisodeInSeason,
      /** Selecting the current season keeps the episode. */
      setSelectedSeason: (season: number) =>
        selectEpisodeInSeason(
          season,
          season === catalog.selectedSeason ? catalog.selectedEpisode : 0,
        ),
      setSelectedEpisode: (episode: number) =>
        selectEpisodeInSeason(catalog.selectedSeason, episode),
      retrySources(): void {
        playWhenReady()
        catalog.retrySources()
      },
    },
  }
}
