/*
 * Gives the player its controls, which act on the local player without a party and on the room
 * with one. In a room, a press is checked, turned into a position and handed to `sendPlayback` or
 * `sendSource`. The video then follows through the sync hook once the new room state arrives.
 * Starting playback is the exception: `resumePlayback` is tried first, and if it starts the
 * viewer's own video, the room is sent nothing. The room commands are rebuilt on each render, so
 * they read the room state of that render.
 */
import {
  isPlayerPlaybackRate,
  type PlayerPlaybackRate,
  type PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import { isSamePlayerSelection } from '../common/player-selection'
import type { RoomPlayback } from '../controls/interaction/use-fast-forward-hold'
import type { AudioChoice } from '../dubs/audio-choice'
import { selectionAt } from '../episodes/catalog-indices'
import { isSameEpisode } from '../episodes/remap-selection'
import type { MediaSnapshot } from '../media/media-snapshot'
import { playPreview } from '../preview/play-preview'
import { roomPosition, sendPlayback, sendSource } from './room-commands'
import { hasRoomEpisode, type RoomPlayer, readRoomMedia } from './room-player'
import { useBufferingReport } from './use-buffering-report'
import { useRateRestore } from './use-rate-restore'
import { useWatchRoomPlaybackSync } from './use-watch-room-playback-sync'
import type { WatchPartyConfig } from './watch-party'

/** The viewer's playback commands. In a watch room they are sent to the room, and all players follow. */
export function useWatchRoomPlayerCommands(player: RoomPlayer) {
  const { party, video, catalog, media, setPlaybackRate } = player
  // The hooks run before the branch on `party`, because React needs the same hook order when a
  // viewer joins or leaves a room. The buffering report takes the sync state, so the sync hook
  // comes first.
  const { resumePlayback, syncState } = useWatchRoomPlaybackSync(player)
  useBufferingReport(player, syncState)
  const restoreRate = useRateRestore(party)
  if (party) return roomCommands(party, player, { resumePlayback, restoreRate })
  return {
    sendTogglePlaybackCommand: undefined,
    setSelectedTranslation: catalog.setSelectedTranslation,
    selectEpisodeInSeason: catalog.selectEpisodeInSeason,
    skip: media.skip,
    handleSeek: media.handleSeek,
    setPlaybackRate,
    playPreview: () => void (video && playPreview(video)),
    roomPlayback: undefined,
  }
}

interface RoomSync {
  resumePlayback: () => boolean
  restoreRate: (rate: PlayerPlaybackRate) => void
}

function roomCommands(party: WatchPartyConfig, player: RoomPlayer, sync: RoomSync) {
  const { resumePlayback, restoreRate } = sync
  const { provider, catalog, media } = player
  const room = party.pendingRemoteState
  // Without a room state the intent counts as paused and no episode as selected. The intent
  // differs from `is_playing` while the room waits for a buffering viewer: it is still true then,
  // so a toggle pauses.
  const { playback_intent_playing: isPlayIntended = false, selection = null } = room ?? {}

  /** The position for another dub of the room's episode. After the end, it starts over. */
  const findDubPosition = () => (room && !readRoomMedia(player)?.ended ? roomPosition(room) : 0)

  /** The position from which commands continue. A video that is paused although its room plays has fallen behind. */
  function positionOf({ paused, ended, expectedTime, duration }: MediaSnapshot): number {
    // With the room at 100 s when received and 20 s gone by, a blocked video still stands at 100,
    // but a skip of 10 has to send 130, not 110.
    const isBehind = room?.is_playing && paused && !ended
    if (!isBehind) return expectedTime
    // An unanswered request comes first, so that a second quick seek builds on the first. The
    // limit is needed because the room's clock runs on after the end.
    return party.getRequestedPosition() ?? Math.min(roomPosition(room), duration)
  }

  /** Sends the viewer's position to the room, or the room's own while the video is still loading here. */
  function sendCurrentPosition(change: { playing?: boolean; rate?: PlayerPlaybackRate }): void {
    // Null while the video isn't ready. The room's position then stands in, unless loading has
    // failed or the player holds another episode.
    const local = readRoomMedia(player)
    if (local) sendPlayback(party, { position: positionOf(local), ...change })
    else if (room && hasRoomEpisode(player) && !media.videoError && !catalog.sourcesError) {
      sendPlayback(party, { position: roomPosition(room), ...change })
    }
  }

  /** Optimistic: the new position is shown before the room responds. */
  function seekRoom(position: number): void {
    if (sendPlayback(party, { position })) media.refresh()
  }

  function sendTogglePlaybackCommand(): void {
    // Must come first: it also lifts an autoplay block, even when it returns false and the press
    // goes on to the room.
    if (resumePlayback()) return
    // At the end, the toggle restarts from 0 whatever the room's intent is.
    if (readRoomMedia(player)?.ended) sendPlayback(party, { position: 0, playing: true })
    else sendCurrentPosition({ playing: !isPlayIntended })
  }

  function fastForward(
    rate: number,
    playing: boolean,
    heldSelection: PlayerSelection | null,
    position: number,
  ): boolean {
    // The position is checked before the episode, the rate after it. A bad position therefore
    // throws even for another episode, while a bad rate then just gives false.
    requirePosition(position)
    if (!isSamePlayerSelection(heldSelection, selection)) return false
    return sendPlayback(party, { position, playing, rate: requireRate(rate) })
  }

  return {
    setSelectedTranslation(index: number, choice?: AudioChoice): null {
      // The result is null if the viewer has to choose an episode first. Otherwise it is the room's episode in
      // another dub.
      const episode = catalog.prepareTranslationSelection(index, choice)
      // Choosing the dub that the room already plays would reload it for everybody, so nothing is
      // sent.
      const isWatched = episode?.source_id === selection?.source_id
      if (episode && !isWatched) {
        sendSource(party, {
          provider,
          sourceToken: episode.source_token,
          position: findDubPosition(),
        })
      }
      return null
    },

    selectEpisodeInSeason(season: number, episode: number): boolean {
      const indices = { translation: catalog.selectedTranslation, season, episode }
      const { source_token: sourceToken } = selectionAt(indices, catalog.translations).episode
      // Choosing the running episode again keeps its position; another one starts at 0.
      const isSame = room && isSameEpisode(selection, indices, catalog.translations)
      return sendSource(party, { provider, sourceToken, position: isSame ? findDubPosition() : 0 })
    },

    sendTogglePlaybackCommand,

    skip(seconds: number): void {
      const local = readRoomMedia(player)
      if (!local) return
      // In a video of 1420 s at 100 s, a skip of -200 gives 0 and one of 2000 gives 1420.
      seekRoom(Math.min(Math.max(positionOf(local) + seconds, 0), local.duration))
    },

    handleSeek(seconds: number): void {
      requirePosition(seconds)
      const local = readRoomMedia(player)
      if (!local) return
      // Unlike a skip, an absolute position is rejected instead of limited; the exact duration is
      // still accepted.
      if (seconds > local.duration) {
        throw new RangeError('Позиция просмотра превышает длительность видео')
      }
      seekRoom(seconds)
    },

    /** The local playback rate changes with the room's state. */
    setPlaybackRate: (rate: PlayerPlaybackRate) => sendCurrentPosition({ rate }),

    playPreview(): void {
      // Sends `playing: true` instead of the opposite of the intent, so it can't pause a playing
      // room.
      if (!resumePlayback()) sendCurrentPosition({ playing: true })
    },

    roomPlayback: {
      onFastForwardCommand: fastForward,
      // The check throws before `restoreRate` can store an unsupported rate.
      onFastForwardEnd: (rate) => restoreRate(requireRate(rate)),
      playbackIntentPlaying: isPlayIntended,
      playbackSelection: selection,
    } satisfies RoomPlayback,
  }
}

function requireRate(rate: number): PlayerPlaybackRate {
  if (!isPlayerPlaybackRate(rate)) throw new RangeError('Неподдерживаемая скорость просмотра')
  return rate
}

function requirePosition(seconds: number): void {
  // `NaN < 0` is false, so the finite check is what rejects NaN.
  if (!Number.isFinite(seconds) || seconds < 0) {
    throw new RangeError('Некорректная позиция просмотра')
  }
}
