import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { AudioChoice } from '../dubs/audio-choice'
import { selectionAt } from '../episodes/catalog-indices'
import type { PlayerCatalogModel } from '../episodes/use-player-catalog'
import {
  getMediaBinding,
  isMediaBindingCurrent,
  subscribeMediaBinding,
} from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'
import { getRemotePlayback, subscribeRemotePlayback } from '../media/remote-playbacks'
import type { PendingSeek } from '../terms/pending-seek'
import { isSamePlayerSelection } from '../terms/player-selection'
import { reportAutoplayRefusal } from './autoplay-refusal'

interface EpisodeAutoplayOptions {
  catalog: PlayerCatalogModel
  video: HTMLVideoElement | null
  /** The episode can't be played, or not from where it should go on. */
  failed: boolean
  /** Then the room says when to play. */
  inRoom: boolean
  /** Moves the video to where it should go on; false while it can't be moved yet. */
  applyPendingSeek: () => boolean
  selectEpisode: (season: number, episode: number) => boolean
  /** Returns what is watched from now on, unless that is left to the room or the viewer. */
  selectTranslation: (index: number, choice?: AudioChoice) => PlayerSelection | null
  selectAudioTrack: (id: number) => void
}

/** Starts the chosen episode as soon as it can play from the viewer's place. */
export function useEpisodeAutoplay(options: EpisodeAutoplayOptions) {
  const { catalog, video, failed, inRoom, applyPendingSeek } = options
  const { activeSelection, currentSource, pendingSeekRef } = catalog
  /** Each choice is a record of its own, so that the same episode can be picked again. */
  const [target, setTarget] = useState<PlayerSelection | null>(null)
  const started = useRef<PlayerSelection>(null)
  if (target && (inRoom || !isSamePlayerSelection(activeSelection, target))) setTarget(null)

  const tryToStart = useEffectEvent((element: HTMLVideoElement, signal: AbortSignal) => {
    if (!target || !currentSource || started.current === target) return
    if (!isMediaBindingCurrent(element, target.source_id, currentSource.src)) return
    const controller = getRemotePlayback(element)
    if (controller) {
      if (!controller.snapshot?.ready || controller.binding !== getMediaBinding(element)) return
      started.current = target
      void applyMediaCommand(element, { playing: true })
      return
    }
    if (!canPlayFromItsPlace(element, applyPendingSeek, pendingSeekRef)) return
    started.current = target
    if (!element.paused) return
    const binding = getMediaBinding(element)
    element.play().catch((error: unknown) => {
      if (!signal.aborted && getMediaBinding(element) === binding) reportAutoplayRefusal(error)
    })
  })

  useEffect(() => {
    if (!target || !video || !currentSource || failed) return
    const watching = new AbortController()
    const { signal } = watching
    // Told to load no more than its head, Safari never says that a video can play.
    video.preload = 'auto'
    const look = () => tryToStart(video, signal)
    video.addEventListener('canplay', look, { signal })
    video.addEventListener('seeked', look, { signal })
    const leaveBinding = subscribeMediaBinding(video, look)
    const leaveRemote = subscribeRemotePlayback(video, look)
    return () => {
      watching.abort()
      leaveBinding()
      leaveRemote()
    }
  }, [target, video, currentSource, failed])

  function selectEpisodeInSeason(season: number, episode: number): boolean {
    const place = { translation: catalog.selectedTranslation, season, episode }
    const { source } = selectionAt(place, catalog.translations)
    if (!options.selectEpisode(season, episode)) return false
    if (!inRoom) setTarget({ ...source })
    return true
  }

  /** A film that is on goes on, though it is about to load anew. */
  function keepPlaying(selection: PlayerSelection | null): void {
    const isAboutToStart = target !== null && started.current !== target
    const isPlaying = video !== null && (getRemotePlayback(video)?.playing ?? !video.paused)
    if (selection && !inRoom && (isAboutToStart || isPlaying)) setTarget({ ...selection })
  }

  /** Starts the present episode once it can play. */
  function playWhenReady(): void {
    if (activeSelection) setTarget({ ...activeSelection })
  }

  return {
    selectEpisodeInSeason,
    playWhenReady,
    /** The catalogue's own, after which the film goes on by itself. */
    choices: {
      setSelectedTranslation: (index: number, choice?: AudioChoice) =>
        keepPlaying(options.selectTranslation(index, choice)),
      selectAudioTrack(id: number): void {
        options.selectAudioTrack(id)
        keepPlaying(activeSelection)
      },
      setSelectedSeason: (season: number) => selectEpisodeInSeason(season, 0),
      setSelectedEpisode: (episode: number) =>
        selectEpisodeInSeason(catalog.selectedSeason, episode),
      retrySources(): void {
        playWhenReady()
        catalog.retrySources()
      },
    },
    /** Has "play" take effect later when the video can't play from its place yet. Returns whether that is so. */
    deferPlay(): boolean {
      const isWaiting = video?.paused && !getRemotePlayback(video) && !inRoom
      if (!isWaiting || !activeSelection || (currentSource && applyPendingSeek())) return false
      playWhenReady()
      return true
    },
  }
}

function canPlayFromItsPlace(
  video: HTMLVideoElement,
  applyPendingSeek: () => boolean,
  pendingSeekRef: PendingSeek,
): boolean {
  if (video.readyState < HTMLMediaElement.HAVE_FUTURE_DATA) return false
  return applyPendingSeek() && pendingSeekRef.current === null && !video.seeking
}
