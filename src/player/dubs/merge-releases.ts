import type {
  PlayerEpisode,
  PlayerSeason,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { groupByKey } from '../common/arrays'
import type { AudioInventory } from './audio-choice'
import { isGroupableRelease, releaseDisplayName, unknownDubLabel } from './dub-names'

const naturalOrder = new Intl.Collator('en', { numeric: true })
const byNumber = (one: { number: string }, other: { number: string }) =>
  naturalOrder.compare(one.number, other.number)

/** Keeps the matching episodes, and drops seasons that are then empty. */
export function filterEpisodes(
  release: PlayerTranslation,
  matches: (episode: PlayerEpisode, season: PlayerSeason) => boolean,
): PlayerTranslation {
  const seasons = release.seasons.map((season) => ({
    ...season,
    episodes: season.episodes.filter((episode) => matches(episode, season)),
  }))
  return { ...release, seasons: seasons.filter(({ episodes }) => episodes.length > 0) }
}

/** The merged and sorted seasons of several releases. A video listed twice under one number is kept once. */
export function mergeReleaseSeasons(releases: readonly PlayerTranslation[]): PlayerSeason[] {
  const seasons = releases.flatMap((release) => release.seasons)
  return groupByKey(seasons, ({ number }) => number)
    .map((parts) => {
      const episodes = new Map<string, PlayerEpisode>()
      for (const episode of parts.flatMap((part) => part.episodes)) {
        episodes.set(JSON.stringify([episode.number, episode.source_id]), episode)
      }
      return { ...parts[0], episodes: [...episodes.values()].sort(byNumber) }
    })
    .sort(byNumber)
}

/** Merges releases of the same dub that the provider lists separately. */
export function mergeReleases(releases: readonly PlayerTranslation[]): PlayerTranslation[] {
  const dubOf = (release: PlayerTranslation, index: number) => {
    if (!isGroupableRelease(release)) return `${index}`
    const { type, audio_mode, episode_numbering } = release
    return JSON.stringify([releaseDisplayName(release), type, audio_mode, episode_numbering])
  }
  return groupByKey(releases, dubOf).map((parts) => {
    const [first, ...rest] = parts
    if (rest.length === 0) return first
    const screenshots = [...new Set(parts.flatMap((part) => part.screenshots))]
    return { ...first, seasons: mergeReleaseSeasons(parts), screenshots }
  })
}

/** Splits an unnamed release by whether a video has an inventory record: only those can be offered by dub. */
export function splitUnnamedEmbeddedReleases(
  releases: readonly PlayerTranslation[],
  inventory: AudioInventory,
): PlayerTranslation[] {
  return releases.flatMap((release) => {
    const named = releaseDisplayName(release) !== unknownDubLabel
    if (named || release.audio_mode !== 'embedded') return [release]
    const withRecord = filterEpisodes(release, ({ source_id }) => inventory.has(source_id))
    const withoutRecord = filterEpisodes(release, ({ source_id }) => !inventory.has(source_id))
    return withRecord.seasons.length > 0 && withoutRecord.seasons.length > 0
      ? [withRecord, withoutRecord]
      : [release]
  })
}
