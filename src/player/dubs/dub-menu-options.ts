/*
 * Builds the dub menu in a fixed order: dubs of the catalog, remaining tracks of the current
 * stream, then releases that neither of them represents. `isDub` links the first two groups, so a
 * track that matches a known dub isn't listed again. Each option describes the change to make, and
 * nothing is switched here.
 */
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { onlyOne } from '../common/arrays'
import type { PlayerAudioTrack } from '../common/player-media'
import {
  type AudioChoice,
  choiceAppliesToSource,
  type PreferredAudio,
  releaseHasChoice,
  releaseHoldsChoiceSource,
} from './audio-choice'
import {
  type AudioTrackPreference,
  audioPreferenceMatches,
  distinctAudioTracks,
} from './audio-tracks'
import { releaseDisplayName } from './dub-names'

export interface DubMenuInput {
  translations: readonly PlayerTranslation[]
  /**
   * An index into `translations`. If it points nowhere, no tracks are listed and no dub is
   * selected.
   */
  selectedTranslation: number
  /** Of the current episode. */
  currentSourceId: string | undefined
  audioTracks: readonly PlayerAudioTrack[]
  selectedAudioTrack: number | null
  audioChoices: readonly AudioChoice[]
  preferredAudio: PreferredAudio | null
}

/** Switches the audio track within the stream if possible, else switches to another release. */
type DubMenuChange =
  { kind: 'track'; id: number } | { kind: 'release'; index: number; choice?: AudioChoice }

export interface DubMenuOption {
  /**
   * A prefix for the kind of option, followed by the choice's index, the track's id or the
   * release's index.
   */
  value: string
  label: string
  selected: boolean
  change: DubMenuChange
  /** Set for whole releases only. */
  subtitles?: boolean
}

/** The options of the menu "Озвучка": known dubs, other tracks of the stream, then releases without embedded dubs. */
export function dubMenuOptions(input: DubMenuInput): DubMenuOption[] {
  const { translations, selectedTranslation, currentSourceId, audioChoices, selectedAudioTrack } =
    input
  const release = translations[selectedTranslation]
  const tracks =
    release?.audio_mode === 'embedded'
      ? distinctAudioTracks(input.audioTracks, selectedAudioTrack)
      : []
  // The selected track wins. Without one, the preference stands in, so the menu can show a check
  // mark before the stream is resolved.
  const playing =
    tracks.find(({ track }) => track.id === selectedAudioTrack)?.preference ??
    input.preferredAudio?.preference
  // A matching name isn't enough: the selected release must have the choice, and the choice must
  // apply to the current video.
  const isDub = (preference: AudioTrackPreference, choice: AudioChoice) =>
    release !== undefined &&
    currentSourceId !== undefined &&
    releaseHasChoice(release, choice) &&
    choiceAppliesToSource(currentSourceId, choice) &&
    audioPreferenceMatches(preference, choice.preference)

  const dubs = audioChoices.map((choice, index): DubMenuOption => {
    // A track is used only if exactly one fits. With several candidates, the option falls back to
    // a release change that carries the choice.
    const inStream = releaseHoldsChoiceSource(release, choice)
      ? onlyOne(tracks.filter(({ preference }) => isDub(preference, choice)))
      : undefined
    return {
      value: `catalog-audio:${index}`,
      label: choice.preference.label,
      selected: playing !== undefined && isDub(playing, choice),
      change: inStream
        ? { kind: 'track', id: inStream.track.id }
        : { kind: 'release', index: selectedTranslation, choice },
    }
  })
  const otherTracks = tracks
    .filter(({ preference }) => !audioChoices.some((choice) => isDub(preference, choice)))
    .map(
      ({ track, label }): DubMenuOption => ({
        value: `audio:${track.id}`,
        label,
        selected: track.id === selectedAudioTrack,
        change: { kind: 'track', id: track.id },
      }),
    )
  const releases = translations.flatMap((translation, index): DubMenuOption[] => {
    const selected = index === selectedTranslation
    // The selected release is represented by its tracks, and a release with catalog dubs by those
    // dubs. Listing it too would offer the same thing twice.
    if (selected && tracks.length > 0) return []
    if (audioChoices.some((choice) => releaseHasChoice(translation, choice))) return []
    return [
      {
        value: `release:${index}`,
        label: releaseDisplayName(translation),
        selected,
        change: { kind: 'release', index },
        subtitles: translation.type === 'subtitles',
      },
    ]
  })
  return [...dubs, ...otherTracks, ...releases]
}
