/*
 * Decides which releases the player lists for the dub that should play. Releases are merged and
 * split first, then the single one that holds the preferred video is looked up. The dub's episodes
 * are either gathered from several releases into a new one, or the found release is narrowed in
 * place. Without a preference or a clear match, the merged list only loses its empty seasons and
 * releases.
 */
import type {
  PlayerEpisode,
  PlayerSeason,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { onlyOne } from '../common/arrays'
import {
  type AudioChoice,
  type AudioInventory,
  episodeCarriesChoice,
  type PreferredAudio,
  releaseHoldsChoiceSource,
} from './audio-choice'
import { audioPreferenceMatches } from './audio-tracks'
import { buildAudioChoices, releaseAudioChoices } from './build-audio-choices'
import { isGroupableRelease, releaseDisplayName, unknownDubLabel } from './dub-names'
import {
  filterEpisodes,
  mergeReleaseSeasons,
  mergeReleases,
  splitUnnamedEmbeddedReleases,
} from './merge-releases'

/** A release with repeated episode numbers is usable only if its recordings can be distinguished by dub. */
export function isUsableRelease(release: PlayerTranslation, inventory: AudioInventory): boolean {
  // Repeats are counted per season, so 1/1 and 2/1 don't clash. For embedded audio, one named dub
  // in the inventory is enough.
  return (
    isGroupableRelease(release) ||
    release.seasons.every(
      ({ episodes }) => new Set(episodes.map(({ number }) => number)).size === episodes.length,
    ) ||
    releaseAudioChoices(release, inventory).some(
      ({ preference }) => preference.label !== unknownDubLabel,
    )
  )
}

/** The releases as the player lists them while the preferred dub plays. */
export function displayedReleases(
  releases: readonly PlayerTranslation[],
  preferred: PreferredAudio | null,
  inventory: AudioInventory,
): PlayerTranslation[] {
  const listed = splitUnnamedEmbeddedReleases(mergeReleases(releases), inventory)
  const sourceRelease = onlyOne(
    listed.filter((release) => releaseHoldsChoiceSource(release, preferred)),
  )
  if (!preferred || !sourceRelease) return withoutEmptyReleases(listed)
  const choice = onlyOne(
    buildAudioChoices(listed, inventory).filter(
      ({ sourceIds, preference }) =>
        sourceIds.includes(preferred.sourceId) &&
        audioPreferenceMatches(preferred.preference, preference),
    ),
  )
  const { label } = preferred.preference
  // Gathering across releases needs title numbering and a real name. Otherwise only the source
  // release is narrowed.
  if (choice && sourceRelease.episode_numbering === 'title' && label !== unknownDubLabel) {
    return buildDubRelease(listed, sourceRelease, preferred, choice, inventory)
  }
  // Unnamed releases share one label, so it proves nothing about a dub. Without this check, a
  // preference for an unnamed dub would keep other videos of an unnamed release as well.
  const hasSameName = label !== unknownDubLabel && releaseDisplayName(sourceRelease) === label
  // The preferred video stays a candidate even if no choice was found, as for a dub that only the
  // stream knows.
  const carriers = new Set([preferred.sourceId, ...(choice?.sourceIds ?? [])])
  const filtered = filterEpisodes(
    sourceRelease,
    ({ source_id }) =>
      (hasSameName || carriers.has(source_id)) &&
      episodeCarriesChoice(source_id, preferred, inventory),
  )
  return withoutEmptyReleases(
    listed.map((release) => (release === sourceRelease ? filtered : release)),
  )
}

/**
 * One source can be listed under several numbers, so it doesn't identify an entry alone. JSON
 * keeps the parts apart: season 1, episode 11 differs from season 11, episode 1.
 */
const videoKey = (episode: PlayerEpisode, season: PlayerSeason) =>
  JSON.stringify([season.number, episode.number, episode.source_id])

/** Collects a dub's episodes from all releases that embed it into one separate release. */
function buildDubRelease(
  releases: readonly PlayerTranslation[],
  selected: PlayerTranslation,
  preferred: PreferredAudio,
  choice: AudioChoice,
  inventory: AudioInventory,
): PlayerTranslation[] {
  const { label } = preferred.preference
  const carriers = new Set(choice.sourceIds)
  const isSimilar = ({ audio_mode, episode_numbering, type }: PlayerTranslation) =>
    audio_mode === 'embedded' && episode_numbering === 'title' && type === selected.type
  const parts = releases.filter(isSimilar).map((release) => {
    const hasSameName = releaseDisplayName(release) === label
    return filterEpisodes(
      release,
      ({ source_id }) =>
        (hasSameName || carriers.has(source_id)) &&
        episodeCarriesChoice(source_id, preferred, inventory),
    )
  })
  const seasons = mergeReleaseSeasons(parts)
  const usedVideos = new Set(
    seasons.flatMap((season) => season.episodes.map((episode) => videoKey(episode, season))),
  )
  // The studio must be cleared because `releaseDisplayName` prefers it to the title.
  const dub = { ...selected, title: label, studio: null, seasons }
  return withoutEmptyReleases(
    releases.flatMap((release) => {
      if (!isSimilar(release)) return [release]
      const rest = filterEpisodes(release, (...video) => !usedVideos.has(videoKey(...video)))
      // The new release takes the place of the selected one and is followed by what is left of it.
      // An empty rest is dropped afterwards.
      return release === selected ? [dub, rest] : [rest]
    }),
  )
}

function withoutEmptyReleases(releases: readonly PlayerTranslation[]): PlayerTranslation[] {
  return releases
    .map((release) => filterEpisodes(release, () => true))
    .filter(({ seasons }) => seasons.length > 0)
}
