/*
 * Converts a parsed HLS manifest into player sources, one for each variant that has a picture. The
 * renditions are first merged into dubs by name and language, with the audio groups in which each
 * occurs. Each variant then takes the dubs that its own groups carry, and the given rule names its
 * quality.
 */
import type { PlayerAudioTrack, PlayerMediaSource } from '../common/player-media'
import { audioTrackIdentity } from './apply-audio-inventory'

/** A variant as hls.js lists it, identified by its index. */
interface ManifestVariant {
  height: number
  attrs: { AUDIO?: string }
  audioGroups?: (string | undefined)[] | undefined
}

interface ManifestRendition {
  name: string
  lang?: string
  groupId?: string
  default: boolean
}

export interface HlsManifest {
  levels: ManifestVariant[]
  audioTracks: ManifestRendition[]
}

export type QualityRule = (variant: ManifestVariant) => string

/** The provider names its audio groups after the quality, which may differ from the video's height. */
export function veoveoVariantQuality({ attrs, height }: ManifestVariant): string {
  // With a height of 800, the group "audio1080" gives "1080", while "audio0720" or no group gives
  // "800".
  return /^audio([1-9][0-9]*)$/.exec(attrs.AUDIO ?? '')?.[1] ?? `${height}`
}

/** One source per variant with video, from the highest quality down. */
export function buildManifestSources(
  src: string,
  { levels, audioTracks }: HlsManifest,
  qualityOf: QualityRule,
): PlayerMediaSource[] {
  const dubs = new Map<string, { track: PlayerAudioTrack; groups: (string | undefined)[] }>()
  for (const { name, lang, groupId, default: isDefault } of audioTracks) {
    const identity = { name, language: lang || null }
    const key = audioTrackIdentity(identity)
    // A dub repeated in several groups keeps the id and default flag of its first rendition; later
    // ones only add their group.
    const dub = dubs.get(key) ?? { track: { id: dubs.size, ...identity, isDefault }, groups: [] }
    dub.groups.push(groupId || undefined)
    dubs.set(key, dub)
  }
  return levels
    .flatMap((variant, level): PlayerMediaSource[] => {
      // `level` is the index in the full list, taken before filtering and sorting, so it still
      // points to the same variant in hls.js.
      const { height, audioGroups } = variant
      // Written this way round, the check also drops a missing or NaN height.
      if (!(height > 0)) return []
      const quality = qualityOf(variant)
      if (!/^[1-9][0-9]*$/.test(quality)) throw new TypeError('Invalid manifest quality')
      // A variant without groups gets every dub, and a dub with a rendition outside any group fits
      // every variant.
      const carried = [...dubs.values()].filter(
        ({ groups }) =>
          !audioGroups?.length || groups.some((group) => !group || audioGroups.includes(group)),
      )
      const hls = { level, height, audioTracks: carried.map(({ track }) => track) }
      return [{ quality, src, format: 'hls', hls }]
    })
    .sort((one, other) => Number(other.quality) - Number(one.quality))
}
