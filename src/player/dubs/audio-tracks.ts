/*
 * Turns the names of embedded audio tracks into a preference made of label, language and track
 * name, and uses it to find the same dub among other tracks. Label and language are worked out
 * separately, and both use a given `presentation` before they parse the name. Where several tracks
 * fit, the searches narrow them down by further marks and give no result if that doesn't single
 * one out.
 */
import type { AudioTrackPresentation } from '@/shared/contracts/audio-inventory.contract'
import { groupByKey, onlyOne } from '../common/arrays'
import { findDubLanguage, splitLanguagePrefix } from './dub-languages'
import { normalizeDubName, stripDubPrefixes, unknownDubLabel } from './dub-names'

/** An embedded audio track, as the stream or the inventory names it. */
interface NamedAudioTrack {
  name: string
  language: string | null
  id?: number
  isDefault?: boolean
  presentation?: AudioTrackPresentation
}

/** The viewer's dub in a form that can be matched with the tracks of other videos. */
export interface AudioTrackPreference {
  label: string
  language: string | null
  trackName: string
}

interface LabelledAudioTrack<Track> {
  track: Track
  label: string
  preference: AudioTrackPreference
}

function audioTrackLanguage(track: NamedAudioTrack): string | null {
  // The first source that gives an answer wins. A language that isn't recognised is returned
  // unchanged, while a recognised one without a code falls through to the track's name.
  if (track.presentation?.language) return track.presentation.language
  if (track.language) {
    const known = findDubLanguage(track.language)
    if (!known) return track.language
    if (known.code) return known.code
  }
  const { language } = splitLanguagePrefix(track.name)
  // A language prefix settles the matter, even if its code is missing; the brackets are then not
  // looked at.
  if (language) return language.code
  // `Studio (English) 5.1` gives `English`. Text after the bracket must be set off by a space, and
  // of several such brackets the first one counts. Without a match `word` is empty.
  const [, word = ''] = /\(([^()]+)\)(?:\s+\S.*)?$/u.exec(track.name) ?? []
  return findDubLanguage(word)?.code ?? null
}

function audioTrackLabel(track: NamedAudioTrack): string {
  if (track.presentation) return track.presentation.label
  const { name, language: first } = splitLanguagePrefix(track.name)
  const [, beforeBracket = '', word = ''] = /^(.+?)\s+\(([^()]+)\)(?:\s+\S.*)?$/u.exec(name) ?? []
  const last = findDubLanguage(word)
  // If the bracket holds a known language, it is dropped with everything after it: `Studio
  // (English) 5.1` becomes `Studio`. Any other bracket remains part of the name.
  const base = last ? beforeBracket : name
  const language = first ?? last
  const original = /^(?:original|оригинал)$/iu.test(stripDubPrefixes(base))
  // A track that is merely called original is labelled with its language, where a prefix takes
  // precedence over a bracket. Without a recognised language it is treated like any other name.
  return original && language ? language.label : normalizeDubName(base)
}

export function audioTrackPreference(track: NamedAudioTrack): AudioTrackPreference {
  return {
    label: audioTrackLabel(track),
    language: audioTrackLanguage(track),
    trackName: track.name,
  }
}

function labelAudioTracks<Track extends NamedAudioTrack>(
  tracks: readonly Track[],
): LabelledAudioTrack<Track>[] {
  return tracks.map((track) => {
    const preference = audioTrackPreference(track)
    return { track, label: preference.label, preference }
  })
}

/** Identifies a dub across qualities and videos. Unnamed dubs are identified by their track name. */
export function dubKey({ label, language, trackName }: AudioTrackPreference): string {
  // JSON keeps the parts apart whatever characters they contain, and a null language distinct from
  // any text. Names joined with a plain separator could collide.
  return JSON.stringify(
    label === unknownDubLabel ? [label, language, trackName] : [label, language],
  )
}

/** Lists each dub once: of several tracks with the same name, the selected one or else the default one. */
export function distinctAudioTracks<Track extends NamedAudioTrack>(
  tracks: readonly Track[],
  selectedId: number | null,
): LabelledAudioTrack<Track>[] {
  const groups = groupByKey(labelAudioTracks(tracks), ({ preference }) => dubKey(preference))
  return groups.flatMap((group) => {
    // If `selectedId` is null, no track matches it, since a missing `id` is undefined, and the
    // default flag decides.
    const one =
      onlyOne(group.filter(({ track }) => track.id === selectedId)) ??
      onlyOne(group.filter(({ track }) => track.isDefault))
    // If neither test singles out a track, the whole group is listed, so that none becomes
    // impossible to choose.
    return one ? [one] : group
  })
}

export function findAudioTrackByLabel<Track extends NamedAudioTrack>(
  tracks: readonly Track[],
  label: string,
): Track | undefined {
  // Unnamed tracks share this label, so it can't tell them apart and the first track is taken.
  if (label === unknownDubLabel) return tracks[0]
  const named = tracks.filter((track) => audioTrackLabel(track) === label)
  return onlyOne(named) ?? onlyOne(named.filter(({ isDefault }) => isDefault))
}

/** Whether both are the same dub. A missing language matches any. */
export function audioPreferenceMatches(
  candidate: AudioTrackPreference,
  preferred: AudioTrackPreference,
): boolean {
  if (candidate.label !== preferred.label) return false
  // Two unknown labels are equal without meaning the same dub. Here track name and language must
  // both match exactly, and the tolerance for a missing language below doesn't apply.
  if (preferred.label === unknownDubLabel) return dubKey(candidate) === dubKey(preferred)
  return (
    candidate.language === preferred.language ||
    candidate.language === null ||
    preferred.language === null
  )
}

export function findAudioTrackByPreference<Track extends NamedAudioTrack>(
  tracks: readonly Track[],
  preference: AudioTrackPreference | null,
): Track | undefined {
  // Without a preference the first track is used, or undefined if the list is empty.
  if (!preference) return tracks[0]
  const matching = tracks.filter((track) =>
    audioPreferenceMatches(audioTrackPreference(track), preference),
  )
  // Each step filters all matches anew, not the result of the step before: first the exact track
  // name, then the default flag.
  return (
    onlyOne(matching) ??
    onlyOne(matching.filter(({ name }) => name === preference.trackName)) ??
    onlyOne(matching.filter(({ isDefault }) => isDefault))
  )
}
