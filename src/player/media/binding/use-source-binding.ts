/*
 * Keeps a video element bound to the selected source for as long as the component shows it. One
 * effect binds the source and releases it when the element, source or episode changes; a second
 * one passes a newly chosen dub to the existing binding without reloading. Callbacks and the
 * selected dub are read through effect events, so a change in them doesn't restart playback.
 */
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import type { PendingSeek } from '../../common/pending-seek'
import type { MediaFailure, PlayerMediaSource, PlayerPosition } from '../../common/player-media'
import { getMediaBinding } from '../media-bindings'
import { getRemotePlayback } from '../remote-playbacks'
import { type BoundSource, bindSource } from './bind-source'

interface SourceBindingInput {
  video: HTMLVideoElement | null
  /** A new object reloads the source, even if its content is the same. */
  currentSource: PlayerMediaSource | null
  selectedAudioTrack: number | null
  sourceId: string | undefined
  selection: PlayerSelection | null
  /** The viewer's position in the current episode. */
  currentPositionRef: RefObject<PlayerPosition | null>
  pendingSeekRef: PendingSeek
  onStateReset: () => void
  onFatalError: (failure: MediaFailure) => void
}

/** Loads the source into the video element and reports fatal errors. */
export function useSourceBinding(input: SourceBindingInput): void {
  const { video, currentSource: source, sourceId, selection, selectedAudioTrack } = input
  const { currentPositionRef, pendingSeekRef } = input
  const season = selection?.season_number
  const episode = selection?.episode_number
  const bound = useRef<BoundSource>(null)

  const getAudioTrack = useEffectEvent(
    () => source?.hls?.audioTracks.find(({ id }) => id === selectedAudioTrack) ?? null,
  )
  const onStateReset = useEffectEvent(input.onStateReset)
  const onFatalError = useEffectEvent(input.onFatalError)

  useEffect(() => {
    if (!video || !source || !sourceId) return
    const position = currentPositionRef.current
    // A position saved for another source or episode must not carry over, so all three fields have
    // to match.
    const isSameEpisode =
      position?.source_id === sourceId &&
      position.season_number === season &&
      position.episode_number === episode
    // Must happen before `bindSource`, which takes the starting position from `pendingSeekRef`.
    if (isSameEpisode) pendingSeekRef.restore(position.current_time_seconds)
    bound.current = bindSource(video, {
      source,
      sourceId,
      pendingSeekRef,
      getAudioTrack: () => getAudioTrack(),
      onStateReset: () => onStateReset(),
      onFatalError: (failure) => onFatalError(failure),
    })
    return () => {
      // Runs before the effect binds the next source, so two bindings never compete for the
      // element.
      bound.current?.release()
      bound.current = null
    }
  }, [video, source, sourceId, season, episode, currentPositionRef, pendingSeekRef])

  const switchAudioTrack = useEffectEvent((element: HTMLVideoElement) => {
    const track = getAudioTrack()
    const remote = getRemotePlayback(element)
    // A device whose binding isn't the element's current one still has an earlier source, to which
    // this track may not belong.
    if (track && remote && remote.binding === getMediaBinding(element)) remote.audio(track)
    // The local stream follows as well, even while a device plays. Does nothing for a file or
    // before hls.js has loaded.
    bound.current?.updateAudioTrack()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new source starts with its own track
  useEffect(() => {
    if (video) switchAudioTrack(video)
  }, [video, selectedAudioTrack])
}
