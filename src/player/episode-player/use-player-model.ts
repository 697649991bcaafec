/*
 * Calls the player's hooks in one fixed order and joins their results into a single model. State
 * runs from the catalogue's selection and source to the media, and on to skips, quality switching,
 * autoplay and the next episode. Actions are wrapped along the way, by room commands, by autoplay
 * and by the seek during a quality change, so later parts must take the wrapped versions. The
 * position store and pendingSeekRef tie the catalogue and the media together.
 */
import { useState } from 'react'
import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { PlayerPlaybackRate, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { WatchInitialPlaybackState } from '@/shared/contracts/watch-rooms.contract'
import { usePlaybackReports } from '../analytics/use-playback-reports'
import { useKodikPlayerInteractionModel } from '../controls/interaction/use-kodik-player-interaction-model'
import { isGroupableRelease } from '../dubs/dub-names'
import { usePlayerCatalog } from '../episodes/use-player-catalog'
import { useQualityAndAudioSwitch } from '../media/quality-switch/use-quality-and-audio-switch'
import { usePlayerElements } from '../media/use-player-elements'
import { usePlayerMedia } from '../media/use-player-media'
import { useAutoNext } from '../next-episode/use-auto-next'
import { useEpisodeAutoplay } from '../next-episode/use-episode-autoplay'
import { usePlayerPreview } from '../preview/use-player-preview'
import { usePreviewImages } from '../preview/use-preview-images'
import { usePlaybackPositionStore } from '../progress/position/use-playback-position-store'
import { usePlaybackTracking } from '../progress/use-playback-tracking'
import { useAutoSkip } from '../skips/use-auto-skip'
import { useFillerJump } from '../skips/use-filler-jump'
import { useSkipLogic } from '../skips/use-skip-logic'
import { sendPlayback } from '../watch-room/room-commands'
import { shownPlayback } from '../watch-room/room-player'
import { useWatchRoomPlayerCommands } from '../watch-room/use-watch-room-player-commands'
import type { WatchPartyConfig } from '../watch-room/watch-party'

export interface PlayerModelOptions {
  provider: PlayerProvider
  animeId: number
  /** The title's id at external services. */
  malId: number | null
  format: AnimeFormat | null
  /** Set in a watch room, which then controls what plays, and where. */
  watchPartyConfig?: WatchPartyConfig | undefined
  /** Creates a watch room that continues from here. */
  onWatchParty?: ((start: WatchInitialPlaybackState) => void) | undefined
}

export type PlayerModel = ReturnType<typeof usePlayerModel>

/**
 * Composes the player of one title and provider from its parts. Each part receives the state of those before it, and
 * components read the part that they show.
 */
export function usePlayerModel(options: PlayerModelOptions) {
  const { provider, animeId, malId, watchPartyConfig: party } = options
  const inRoom = party !== undefined
  const isMovie = options.format === 'MOVIE'
  const positionStore = usePlaybackPositionStore(animeId, provider)
  const roomSelection = party?.watched.selection
  const catalog = usePlayerCatalog({ animeId, provider, positionStore, roomSelection })
  const { activeSelection, currentSource, currentTranslation, currentEpisode } = catalog
  const { pendingSeekRef } = catalog
  const sourceId = currentEpisode?.source_id
  const numbering = currentTranslation?.episode_numbering
  /** A movie in one part: its episode number isn't shown, and there is no next one. */
  const isSingleVideo = isMovie && numbering !== 'edition'
  // Auto-next and the filler jump both spread this, so they search the same list from the same
  // place and agree on whether several recordings count as one episode.
  const episodeLocation = {
    seasons: catalog.seasons,
    selectedSeason: catalog.selectedSeason,
    selectedEpisode: catalog.selectedEpisode,
    groupRecordings: isGroupableRelease(currentTranslation),
  }

  const elements = usePlayerElements()
  const { videoElement: video } = elements
  // Starts at 1 on each mount. The plain setter only goes into the bundle for the room commands;
  // the model exposes the setter that those commands return.
  const [playbackRate, setPlaybackRate] = useState<PlayerPlaybackRate>(1)
  const media = usePlayerMedia({
    ...elements,
    currentSource,
    sourceId,
    pendingSeekRef,
    playbackRate,
    selection: activeSelection,
    selectedAudioTrack: catalog.selectedAudioTrack,
    currentPositionRef: positionStore.currentPositionRef,
  })
  const { clock, duration } = media
  const onPlaybackAttempt = usePlaybackReports({ animeId, provider, video, catalog, media })

  // Numbering is canonical only with an active selection and the value 'title'. With 'source' or
  // 'edition', the episode number is still passed, but not marked as the title's own.
  const skipLogic = useSkipLogic({
    animeId,
    malId,
    sourceId,
    duration,
    clock,
    isMovie,
    canonicalNumbering: activeSelection !== null && numbering === 'title',
    currentEpisodeNumber: currentEpisode?.number ?? null,
  })
  const { settings, skipTimes } = skipLogic
  // In a room, seek sends the position as a room command, so an automatic skip doesn't move this
  // viewer's video alone. Outside a room, party is undefined and so is seek.
  useAutoSkip({
    video,
    sourceId,
    mediaUrl: currentSource?.src,
    pendingSeekRef,
    skipTimes,
    settings,
    seek: party && ((position) => sendPlayback(party, { position })),
  })

  // The parts before any wrapping, shared by the room commands here and by shownPlayback below. It
  // must not hold shownMedia, which is itself built from what those two return.
  const player = { party, provider, video, catalog, media, setPlaybackRate }
  const commands = useWatchRoomPlayerCommands(player)

  const hasNoSource = catalog.sourcesError || catalog.audioSelectionUnavailable
  // A failure of the sources, the dub, the video or the resume position counts alike. The quality
  // switch and autoplay receive the same flag, so they can't disagree about whether there is
  // something to play.
  const failed = hasNoSource || media.videoError || media.resumeProblem !== null
  // Whatever is left besides qualityTransition replaces the catalogue's members of the same name
  // when it is spread below.
  const { qualityTransition, ...sourceSwitch } = useQualityAndAudioSwitch({
    catalog,
    videoRef: elements.videoRef,
    failed,
  })
  // The order inside catalog matters: the switch functions override the catalogue's, and the room
  // commands override both for episodes and translations. With the catalogue spread last, its own
  // versions would win and a choice would bypass the room.
  const autoplay = useEpisodeAutoplay({
    video,
    media,
    failed,
    inRoom,
    catalog: {
      ...catalog,
      ...sourceSwitch,
      selectEpisodeInSeason: commands.selectEpisodeInSeason,
      setSelectedTranslation: commands.setSelectedTranslation,
    },
  })
  // Taken from autoplay and not from commands, so that auto-next and filler jumps change the
  // episode by the same path as a choice made through the returned catalogue.
  const { selectEpisodeInSeason } = autoplay.catalog
  // isMovie here means a movie in one part, so the parts of an 'edition' can still follow one
  // another. Without an active selection, automatic advance is off whatever the setting says.
  const autoNext = useAutoNext({
    ...episodeLocation,
    selectEpisodeInSeason,
    clock,
    duration,
    isEnded: media.isEnded,
    selection: activeSelection,
    sourceNumbering: numbering === 'source',
    isMovie: isSingleVideo,
    autoNextEnabled: activeSelection !== null && settings.autoNext,
  })
  usePlaybackTracking({ animeId, provider, video, catalog, positionStore, inRoom })
  const fillerJump = useFillerJump({
    ...episodeLocation,
    selectEpisodeInSeason,
    sourceId,
    fillerStatus: skipLogic.fillerStatus,
    windowOpen: skipLogic.fillerSkipVisible,
    automatic: activeSelection !== null && settings.filler,
  })

  // Without an active selection the numbering is withheld, even if the current translation has
  // one.
  const previewImages = usePreviewImages(
    animeId,
    activeSelection ? numbering : undefined,
    currentEpisode?.number ?? null,
  )
  const { isPlaying, isBuffering } = shownPlayback(player)
  const preview = usePlayerPreview({
    images: previewImages.images,
    sourceId,
    clock,
    // Not as shown: a room that waits for this viewer is shown as playing before the video has started.
    isPlaying: media.isPlaying,
    hasError: media.videoError || catalog.sourcesError,
  })
  const { frame } = qualityTransition

  // Used in place of the normal seek while a frame is held. Skips count from the frame's time, not
  // from the clock: with a frame at 60 seconds, a skip of -10 asks for 50.
  function seekDuringQualityChange(position: number): void {
    const time = qualityTransition.seek(position)
    // The room gets the time that the transition returned, which need not be the requested
    // position. Outside a room, the media applies the pending seek directly.
    if (party) sendPlayback(party, { position: time })
    else media.applyPendingSeek()
  }

  /** The media state and actions for the controls, which in a watch room go through the room. */
  const shownMedia = {
    ...media,
    isPlaying: isPlaying || autoplay.isStarting,
    isBuffering: isBuffering || autoplay.isStarting,
    togglePlayback: commands.sendTogglePlaybackCommand ?? autoplay.togglePlayback,
    skip: frame
      ? (seconds: number) => seekDuringQualityChange(frame.time + seconds)
      : commands.skip,
    handleSeek: frame ? seekDuringQualityChange : commands.handleSeek,
  }
  // Gets shownMedia and not media, so that play, skip and seek from the controls pass through the
  // room, autoplay and quality-change wrappers. The plain media would bypass all three.
  const interaction = useKodikPlayerInteractionModel({
    elements,
    media: shownMedia,
    currentSource,
    currentSourceId: sourceId,
    onPlaybackAttempt,
    room: commands.roomPlayback,
  })

  // The attempt is reported and the preview marked as started before playback is requested, so
  // both happen even when the start is deferred.
  function playPreview(): void {
    onPlaybackAttempt()
    preview.markStarted()
    // When deferPlay returns true, autoplay has taken the start over, and the direct command is
    // left out.
    if (!autoplay.deferPlay()) commands.playPreview()
  }

  // catalog, media and setPlaybackRate are the wrapped versions here, not the local variables of
  // those names. Components have to use these, or their actions would skip the room and autoplay.
  return {
    party,
    provider,
    isMovie,
    isSingleVideo,
    elements,
    interaction,
    skipLogic,
    fillerJump,
    autoNext,
    qualityTransition,
    preview: { ...preview, ...previewImages, playPreview },
    catalog: autoplay.catalog,
    media: shownMedia,
    playbackRate,
    setPlaybackRate: commands.setPlaybackRate,
    onWatchParty: options.onWatchParty,
  }
}
