/*
 * Builds the commands that the player's controls call, in one of two forms. Without a party they
 * are the local catalog and media functions themselves. With one, each works out a position or a
 * source and hands it to `sendPlayback` or `sendSource`, so that the change is asked of the room.
 * Play and toggle first let `resumePlayback` from the sync hook deal with the request, and send
 * only when it returns false.
 */
import {
  isPlayerPlaybackRate,
  type PlayerPlaybackRate,
  type PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import type { RoomPlayback } from '../controls/interaction/use-fast-forward-hold'
import type { AudioChoice } from '../dubs/audio-choice'
import { selectionAt } from '../episodes/catalog-indices'
import { playPreview } from '../preview/play-preview'
import { isSamePlayerSelection } from '../terms/player-selection'
import { roomPosition, sendPlayback, sendSource } from './room-commands'
import { hasRoomEpisode, type RoomPlayer, readRoomMedia } from './room-player'
import { useBufferingReport } from './use-buffering-report'
import { useWatchRoomPlaybackSync } from './use-watch-room-playback-sync'
import type { WatchPartyConfig } from './watch-party-config'

/** What viewers do to the player. In a room they do it to the room, and all players follow. */
export function useWatchRoomPlayerCommands(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  // Both hooks run before the branch on `party`, because React needs the same hooks in the same
  // order on every render; they therefore also run when there is no room.
  const { resumePlayback } = useWatchRoomPlaybackSync(player)
  useBufferingReport(player)
  if (party) return roomCommands(party, player, resumePlayback)
  return {
    sendTogglePlaybackCommand: undefined,
    syncedSetTranslation: catalog.setSelectedTranslation,
    syncedSelectEpisode: catalog.selectEpisodeInSeason,
    syncedSkip: media.skip,
    syncedHandleSeek: media.handleSeek,
    selectRate: setPlaybackRate,
    playPreview: () => void (video && playPreview(video)),
    roomPlayback: undefined,
  }
}

function roomCommands(party: WatchPartyConfig, player: RoomPlayer, resumePlayback: () => boolean) {
  const { provider, catalog, media } = player
  const room = party.pendingRemoteState
  // Until the room has a state, it counts as paused with nothing selected, so the first toggle
  // asks for `playing: true`.
  const { playback_intent_playing: isWanted = false, selection = null } = room ?? {}

  /** Has everybody go on from where this viewer is; from the room's own place while the video loads here. */
  function sendCurrentPosition(change: { playing?: boolean; rate?: PlayerPlaybackRate }): void {
    const here = readRoomMedia(player)
    if (here) sendPlayback(party, { position: here.currentTime, ...change })
    else if (room && hasRoomEpisode(player) && !media.videoError && !catalog.sourcesError) {
      // With no readable media here, the room's own position is sent, but only if the room has a
      // state, its episode is the one here and neither the video nor the sources have failed.
      // Otherwise the command is dropped silently.
      sendPlayback(party, { position: roomPosition(room), ...change })
    }
  }

  function sendTogglePlaybackCommand(): void {
    if (resumePlayback()) return
    // A finished video starts again from 0 whatever the room's intent is. Inverting an intent that
    // is still "playing" would send a pause at the end instead.
    if (readRoomMedia(player)?.ended) sendPlayback(party, { position: 0, playing: true })
    else sendCurrentPosition({ playing: !isWanted })
  }

  function fastForward(
    rate: number,
    playing: boolean,
    held: PlayerSelection | null,
    position: number,
  ): boolean {
    if (!isPlayerPlaybackRate(rate)) throw new RangeError('Неподдерживаемая скорость просмотра')
    requirePosition(position)
    // The position was measured in the `held` selection. If the room has moved to another one
    // meanwhile, it would land in the wrong video, so nothing is sent and the caller gets false.
    if (!isSamePlayerSelection(held, selection)) return false
    return sendPlayback(party, { position, playing, rate })
  }

  return {
    syncedSetTranslation(index: number, choice?: AudioChoice): void {
      const episode = catalog.prepareTranslationSelection(index, choice)
      if (episode) sendSource(party, { provider, sourceToken: episode.source_token })
    },

    syncedSelectEpisode(season: number, episode: number): boolean {
      const place = { translation: catalog.selectedTranslation, season, episode }
      const { source_token: sourceToken } = selectionAt(place, catalog.translations).episode
      return sendSource(party, { provider, sourceToken })
    },

    sendTogglePlaybackCommand,

    syncedSkip(seconds: number): void {
      const here = readRoomMedia(player)
      if (!here) return
      // Clamps to the video: at 5 s a skip of -10 gives 0, and at 1435 s of 1440 a skip of +10
      // gives 1440.
      const position = Math.min(Math.max(here.currentTime + seconds, 0), here.duration)
      sendPlayback(party, { position })
    },

    syncedHandleSeek(seconds: number): void {
      requirePosition(seconds)
      const here = readRoomMedia(player)
      if (!here) return
      // Unlike a skip, a seek past the end is refused and not clamped; a seek to exactly the
      // duration passes.
      if (seconds > here.duration) {
        throw new RangeError('Позиция просмотра превышает длительность видео')
      }
      sendPlayback(party, { position: seconds })
    },

    /** The speed changes here when it does for everybody. */
    selectRate: (rate: PlayerPlaybackRate) => sendCurrentPosition({ rate }),

    playPreview(): void {
      if (!resumePlayback()) sendCurrentPosition({ playing: true })
    },

    roomPlayback: {
      onFastForwardCommand: fastForward,
      playbackIntentPlaying: isWanted,
      playbackSelection: selection,
    } satisfies RoomPlayback,
  }
}

function requirePosition(seconds: number): void {
  // `Number.isFinite` also rejects NaN, which a plain `< 0` would let through; 0 is valid.
  if (!Number.isFinite(seconds) || seconds < 0) {
    throw new RangeError('Некорректная позиция просмотра')
  }
}
