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
  /** The episode can't be played, or not from where it should go on. */
  failed: boolean
  /** Then the room says when to play. */
  inRoom: boolean
}

/**
 * The viewer wants the film to play, or to stand. A video that can do so shows which. While it has yet to load, or to
 * get to the viewer's place, the wish is kept here, and each new source obeys it as soon as it can.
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
    // Told to load no more than its head, Safari never says that a video can play.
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
  // A source that goes hands the wish on, while the element can still tell. What broke off was to play, too.
  // biome-ignore lint/correctness/useExhaustiveDependencies: every change of the source is such a moment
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

  /** Has "play" wait for a video that can't play from its place yet. Returns whether it does. */
  function deferPlay(): boolean {
    const canDefer = video?.paused && !getRemotePlayback(video) && !inRoom
    if (!canDefer || !activeSelection || (currentSource && media.applyPendingSeek())) return false
    playWhenReady()
    return true
  }

  return {
    /** The film doesn't play yet, but is to. */
    isStarting,
    deferPlay,
    togglePlayback(): void {
      if (isStarting && video) {
        setWaitingToPlay(false)
        void applyMediaCommand(video, { playing: false })
      } else if (!deferPlay()) media.togglePlayback()
    },
    /** An episode that is chosen plays, and so does one that is asked for again. */
    catalog: {
      ...catalog,
      selectEpisodeInSeason,
      /** Who presses the season that they are in stays at their episode. */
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
