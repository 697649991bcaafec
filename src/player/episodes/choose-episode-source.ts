import type { PlayerAudioTrack, PlayerMediaSource } from '../common/player-media'
import { choiceAppliesToSource, type PreferredAudio } from '../dubs/audio-choice'
import {
  type AudioTrackPreference,
  audioTrackPreference,
  findAudioTrackByLabel,
  findAudioTrackByPreference,
} from '../dubs/audio-tracks'

interface EpisodeSourceInput {
  /** The resolved sources of the episode. */
  media: readonly PlayerMediaSource[]
  sourceId: string
  /** The release's name if its videos contain several dubs. */
  embeddedAudioLabel: string | undefined
  preferredAudio: PreferredAudio | null
  /** The quality that the viewer selected last, perhaps in another episode. */
  quality: string | null
}

interface EpisodeSourceChoice {
  audioTracks: PlayerAudioTrack[]
  /** The track of the current source: in another quality the same dub may have another id. */
  chosenTrack: PlayerAudioTrack | undefined
  /** The dub that plays, to be matched in the next episode. */
  preference: AudioTrackPreference | null
  /** One per quality that has the dub. */
  sources: PlayerMediaSource[]
  currentSource: PlayerMediaSource | undefined
  selectedQuality: string
  audioSelectionUnavailable: boolean
}

/** Chooses the source with the viewer's dub and quality. */
export function chooseEpisodeSource(input: EpisodeSourceInput): EpisodeSourceChoice {
  const { media, sourceId, embeddedAudioLabel, quality } = input
  const embedded = embeddedAudioLabel !== undefined
  const preferred = embedded ? input.preferredAudio : null
  const applies = choiceAppliesToSource(sourceId, preferred)
  const audioTracks = listAudioTracks(media)

  const findTrack = (tracks: PlayerAudioTrack[]) =>
    embedded && !preferred
      ? findAudioTrackByLabel(tracks, embeddedAudioLabel)
      : findAudioTrackByPreference(tracks, preferred?.preference ?? null)
  // A dub that is listed once per quality is ambiguous among all tracks, but not within one quality.
  const chosenTrack = applies
    ? (findTrack(audioTracks) ??
      media.flatMap(({ hls }) => findTrack(hls?.audioTracks ?? []) ?? []).at(0))
    : undefined
  const preference =
    preferred?.preference ?? (chosenTrack ? audioTrackPreference(chosenTrack) : null)

  const findDub = (tracks: PlayerAudioTrack[]) =>
    tracks.find(({ id }) => id === chosenTrack?.id) ??
    (preference ? findAudioTrackByPreference(tracks, preference) : undefined)
  const carriesDub = ({ playlistAudio, hls }: PlayerMediaSource) => {
    if (playlistAudio) return playlistAudio.id === chosenTrack?.id
    return !hls || audioTracks.length === 0 || findDub(hls.audioTracks) !== undefined
  }
  const playable = applies ? media.filter(carriesDub) : []
  const sources = playable.filter(
    (source, index) => playable.findIndex((other) => other.quality === source.quality) === index,
  )
  const source = sources.find((candidate) => candidate.quality === quality) ?? sources[0]
  const missing = !chosenTrack && (audioTracks.length > 0 || preferred !== null)
  const audioSelectionUnavailable =
    embedded && media.length > 0 && (missing || (preferred !== null && !source))
  return {
    audioTracks,
    chosenTrack: chosenTrack && (findDub(source?.hls?.audioTracks ?? []) ?? chosenTrack),
    preference,
    sources,
    currentSource: audioSelectionUnavailable ? undefined : source,
    selectedQuality: source?.quality ?? '',
    audioSelectionUnavailable,
  }
}

function listAudioTracks(media: readonly PlayerMediaSource[]): PlayerAudioTrack[] {
  const whole = media.flatMap(({ playlistAudio }) => playlistAudio ?? [])
  const tracks = whole.length > 0 ? whole : media.flatMap(({ hls }) => hls?.audioTracks ?? [])
  return [...new Map(tracks.map((track) => [track.id, track])).values()]
}
