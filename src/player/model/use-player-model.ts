/*
 * Shapes the composed player into what its screens use. Each render composes the player once, then
 * derives from that one object a tree of values to show and a set of callbacks. Most values and
 * callbacks are passed through; the logic here lies in a few combined conditions, in the order of
 * steps when playback is retried or started from the preview, and in room callbacks that exist
 * only when they can run. Nothing is stored here, so a new value needs a source in the composition
 * first.
 */
import { formatEpisodeLabel } from '../episodes/episode-labels'
import { sendSource } from '../room/room-commands'
import { roomWaitsFor } from '../room/room-player'
import {
  type PlayerComposition,
  type PlayerModelOptions,
  usePlayerComposition,
} from './use-player-composition'

export type PlayerModel = ReturnType<typeof usePlayerModel>

/** The player as its screens see it: `state` is only read, `actions` are all that can be done to it. */
export function usePlayerModel(options: PlayerModelOptions) {
  // State and actions are built from the same composition, so a callback acts on the values of the
  // render that showed it.
  const player = usePlayerComposition(options)
  return {
    preferences: player.skipLogic.preferences,
    /** Why there is nothing to show; null when there is. */
    statusVariant: player.catalog.status,
    retryCatalog: player.catalog.retryCatalog,
    state: playerState(player),
    actions: playerActions(player),
    qualityTransition: player.sourceSwitch.qualityTransition,
  }
}

/**
 * Calls no hooks and builds new objects on each call, so the groups can't be compared by identity
 * between renders; the values inside keep the identity they have in the composition.
 */
function playerState(player: PlayerComposition) {
  // `shown` and `media` both describe playback and are not interchangeable: isPlaying and
  // isBuffering are taken from `shown`, while the clock, duration, volume and end come from
  // `media`.
  const { party, elements, catalog, media, shown, interaction } = player
  const { skipLogic, autoNext, preview, previewImages } = player
  const { currentTranslation, currentEpisode } = catalog
  // A film in one piece has no number to show.
  const isNumbered = !player.isMovie || currentTranslation?.episode_numbering === 'edition'
  // Absent things have different forms: without a current season currentSeasonNumber is null,
  // without a current episode currentSourceId is undefined and its label null. The label is also
  // null for a movie whose translation isn't numbered by edition. Outside a room waitsForOthers is
  // false. The filler button needs two consents, from skipLogic and from fillerJump, so either can
  // hide it.
  return {
    refs: {
      videoElement: elements.videoElement,
      mountVideo: elements.mountVideo,
      mountContainer: elements.mountContainer,
      mountFullscreen: elements.mountFullscreen,
      portalContainer: interaction.portalContainer,
      /** A watch room steers the player. */
      watchParty: party !== undefined,
    },
    layout: {
      isMovie: player.isMovie,
      isPlaying: shown.isPlaying,
      controlsVisible: interaction.controlsVisible,
      isFullscreen: interaction.isFullscreen,
    },
    media: {
      currentSource: catalog.currentSource,
      loadingSources: catalog.loadingSources,
      sourcesError: catalog.sourcesError,
      audioSelectionUnavailable: catalog.audioSelectionUnavailable,
      resumeProblem: media.resumeProblem,
      videoError: media.videoError,
      isBuffering: shown.isBuffering,
      isEnded: media.isEnded,
      clock: media.clock,
      duration: media.duration,
      volume: media.volume,
      muted: media.muted,
      /** The film stands because it has yet to load for another viewer of the room. */
      waitsForOthers: party !== undefined && roomWaitsFor(party) === 'others',
    },
    feedback: {
      skipVisual: interaction.skipVisual,
      playbackVisual: interaction.playbackVisual,
      isFastForwarding: interaction.isFastForwarding,
      showPreview: preview.isShown,
      showStart: preview.isStartShown,
      previewImages: previewImages.images,
      previewFailed: previewImages.failed,
      previewIndex: preview.index,
      previewButtonClicked: preview.isStarted,
      activeSkip: skipLogic.activeSkip,
      activeSkipButtonVisible: skipLogic.activeSkipButtonVisible,
      fillerSkipVisible: skipLogic.fillerSkipVisible && player.fillerJump.canSkipFiller,
      showNextEpisodeBanner: autoNext.showNextEpisodeBanner,
      showCountdownOverlay: autoNext.showCountdownOverlay,
      nextEpisodeLabel: autoNext.nextEpisodeLabel,
      nextEpisodeOptions: autoNext.nextEpisodeOptions,
      isNextSeason: autoNext.isNextSeason,
      autoNextCountdown: autoNext.countdown,
    },
    catalog: {
      activeSelection: catalog.activeSelection,
      selectionUnavailable: catalog.selectionUnavailable,
      selectionChoice: catalog.selectionChoice,
      roomSourceStatus: catalog.roomSourceStatus,
      translations: catalog.translations,
      selectedTranslation: catalog.selectedTranslation,
      currentTranslation,
      audioTracks: catalog.audioTracks,
      audioChoices: catalog.audioChoices,
      preferredAudio: catalog.preferredAudio,
      selectedAudioTrack: catalog.selectedAudioTrack,
      seasons: catalog.seasons,
      selectedSeason: catalog.selectedSeason,
      currentSeasonNumber: catalog.currentSeason?.number ?? null,
      episodes: catalog.episodes,
      selectedEpisode: catalog.selectedEpisode,
      currentSourceId: currentEpisode?.source_id,
      currentEpisodeLabel: currentEpisode && isNumbered ? formatEpisodeLabel(currentEpisode) : null,
      qualities: catalog.sources.map(({ quality }) => quality),
      selectedQuality: catalog.selectedQuality,
      playbackRate: player.playbackRate,
      settings: skipLogic.settings,
    },
  }
}

function playerActions(player: PlayerComposition) {
  // Dub, audio, season and episode choices go through `autoplay`, and quality through
  // `sourceSwitch`, not straight to `catalog`. Keep to that path when adding a choice, or those
  // modules won't learn of it.
  const { party, provider, catalog, media, commands, autoplay, interaction } = player
  const { skipLogic, autoNext, preview, sourceSwitch, onWatchParty } = player
  const { activeSelection, currentEpisode } = catalog
  // onStartForRoom and onWatchParty are undefined when they can't run, so a screen can tell from
  // their presence whether to offer them. The first needs a room and an episode; the second needs
  // its handler, an active selection and an episode. onWatchParty reads the clock when it is
  // called, but the playing state and rate are those of the render.
  return {
    onSelectCurrentSource: catalog.selectCurrentSource,
    onTranslationChange: autoplay.setSelectedTranslation,
    onAudioTrackChange: autoplay.selectAudioTrack,
    onSeasonChange: autoplay.setSelectedSeason,
    onEpisodeChange: autoplay.setSelectedEpisode,
    onQualityChange: sourceSwitch.handleQualityChange,
    onPlaybackRateChange: commands.selectRate,
    onSettingChange: skipLogic.preferences.update,
    /** Asked again for a video that broke off, the player goes on as soon as it has it. */
    onRetrySources(): void {
      // Comes first, so that the wish to play is already known when the sources arrive.
      autoplay.playWhenReady()
      catalog.retrySources()
    },

    onTogglePlayback: interaction.togglePlaybackWithVisual,
    handleSeek: commands.syncedHandleSeek,
    // Uses the same synced command as a seek by the viewer, so the two can't diverge.
    onResumeFromStart: () => commands.syncedHandleSeek(0),
    onSkipSection(): void {
      // activeSkip is the key of a section in skipTimes. With no active section, or no times for
      // it, the result is falsy and nothing happens.
      const section = skipLogic.activeSkip && skipLogic.skipTimes[skipLogic.activeSkip]
      // A section may be marked as ending after the video does: with an end of 1425 and a duration
      // of 1420 the target is 1420. The limit matters because media.handleSeek throws for a target
      // past the duration.
      if (section) commands.syncedHandleSeek(Math.min(section.endTime, media.duration))
    },
    onSkipFiller: player.fillerJump.skipToNextNonFiller,
    onDismissNextEpisodeBanner: autoNext.dismissBanner,
    onCancelAutoNext: autoNext.cancelAutoNext,
    onSkipToNextEpisode: autoNext.skipToNextEpisode,
    onPreviewPlay(): void {
      // The attempt and the started mark are recorded in either case, before it is decided whether
      // playback begins now.
      player.onPlaybackAttempt()
      preview.markStarted()
      // When deferPlay() returns true the start is left to `autoplay`, and calling playPreview()
      // as well would start it twice.
      if (!autoplay.deferPlay()) commands.playPreview()
    },
    onRetryPreview: player.previewImages.retry,
    onVolumeChange: media.handleVolumeChange,
    onToggleMute: media.toggleMute,

    onToggleFullscreen: interaction.toggleFullscreen,
    setControlsVisible: interaction.setControlsVisible,
    handleMouseActivity: interaction.handleMouseActivity,
    handleOverlayClick: interaction.handleOverlayClick,
    handleOverlayPointerDown: interaction.handleOverlayPointerDown,
    handleOverlayPointerRelease: interaction.handleOverlayPointerRelease,
    handleOverlayPointerCancel: interaction.handleOverlayPointerCancel,
    handleOverlayPointerMove: interaction.handleOverlayPointerMove,

    /** Begins the episode that is shown for the whole room. */
    onStartForRoom:
      party && currentEpisode
        ? () =>
            void sendSource(party, {
              provider,
              sourceToken: currentEpisode.source_token,
              playing: true,
            })
        : undefined,
    onWatchParty:
      onWatchParty && activeSelection && currentEpisode
        ? () =>
            onWatchParty({
              provider,
              source_token: currentEpisode.source_token,
              current_time_seconds: media.clock.read().currentTime,
              is_playing: media.isPlaying,
              playback_rate: player.playbackRate,
            })
        : undefined,
  }
}
