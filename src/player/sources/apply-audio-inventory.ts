/*
 * Labels the audio tracks of the sources from an inventory record and renumbers them by dub. A
 * track is matched to the record by name, language and quality, and its presentation then decides
 * which dub it belongs to. The ids are shared by all sources of one call, so that a dub keeps its
 * id when the quality changes. The input sources are copied, not changed.
 */
import type { AudioTrackInventoryRecord } from '@/shared/contracts/audio-inventory.contract'
import type { PlayerAudioTrack, PlayerMediaSource } from '../common/player-media'
import { unknownDubLabel } from '../dubs/dub-names'

/** Identifies a track in both the stream and the inventory. */
export function audioTrackIdentity(track: { name: string; language: string | null }): string {
  // JSON keeps the two fields apart, where joined text could make different pairs equal, and tells
  // a null language from the text "null".
  return JSON.stringify([track.name, track.language])
}

/** Adds the reviewed names to the tracks, and gives tracks of the same dub the same id. */
export function applyAudioInventory(
  sources: PlayerMediaSource[],
  record: AudioTrackInventoryRecord | undefined,
): PlayerMediaSource[] {
  if (!record) return sources
  const ids = new Map<string, number>()

  const present = (track: PlayerAudioTrack, quality: string): PlayerAudioTrack => {
    const identity = audioTrackIdentity(track)
    const presentation = record.audio_tracks.find(
      (known) =>
        audioTrackIdentity(known) === identity &&
        (known.quality === null || known.quality === quality),
    )?.presentation
    const named = presentation && presentation.label !== unknownDubLabel
    // A track without a real label keeps its own identity, as otherwise all unknown dubs of a
    // language would merge into one.
    const dub = named ? JSON.stringify([presentation.label, presentation.language]) : identity
    // Ids count up in order of first appearance: the first dub gets 0, the next new one 1, and a
    // repeated one its earlier id.
    const id = ids.get(dub) ?? ids.size
    ids.set(dub, id)
    return { ...track, id, ...(presentation && { presentation }) }
  }

  return sources.map((source) => {
    const { hls, playlistAudio } = source
    // The height is used for HLS, because `source.quality` may come from the name of an audio
    // group instead.
    const quality = hls ? `${hls.height}` : source.quality
    const presented = { ...source }
    if (playlistAudio) presented.playlistAudio = present(playlistAudio, quality)
    if (hls) {
      const tracks = hls.audioTracks.map((track) => present(track, quality))
      // Two tracks can turn out to be the same dub once labelled; only the first of them is kept.
      const audioTracks = tracks.filter(
        ({ id }, index) => tracks.findIndex((track) => track.id === id) === index,
      )
      presented.hls = { ...hls, audioTracks }
    }
    return presented
  })
}
