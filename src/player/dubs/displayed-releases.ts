import type {
  PlayerEpisode,
  PlayerSeason,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { onlyOne } from '../shared/arrays'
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

/** A release whose numbers repeat can be shown only when a dub's name tells its recordings apart. */
export function isUsableRelease(release: PlayerTranslation, inventory: AudioInventory): boolean {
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

/** The releases as the player lists them while the viewer hears a dub. */
export function displayedReleases(
  releases: readonly PlayerTranslation[],
  wanted: PreferredAudio | null,
  inventory: AudioInventory,
): PlayerTranslation[] {
  const listed = splitUnnamedEmbeddedReleases(mergeReleases(releases), inventory)
  const holder = onlyOne(listed.filter((release) => releaseHoldsChoiceSource(release, wanted)))
  if (!wanted || !holder) return withoutEmptyReleases(listed)
  const choice = onlyOne(
    buildAudioChoices(listed, inventory).filter(
      ({ sourceIds, preference }) =>
        sourceIds.includes(wanted.sourceId) &&
        audioPreferenceMatches(wanted.preference, preference),
    ),
  )
  const { label } = wanted.preference
  if (choice && holder.episode_numbering === 'title' && label !== unknownDubLabel) {
    return buildDubRelease(listed, holder, wanted, choice, inventory)
  }
  const namesake = label !== unknownDubLabel && releaseDisplayName(holder) === label
  const carriers = new Set([wanted.sourceId, ...(choice?.sourceIds ?? [])])
  const narrowed = filterEpisodes(
    holder,
    ({ source_id }) =>
      (namesake || carriers.has(source_id)) && episodeCarriesChoice(source_id, wanted, inventory),
  )
  return withoutEmptyReleases(listed.map((release) => (release === holder ? narrowed : release)))
}

const videoKey = (episode: PlayerEpisode, season: PlayerSeason) =>
  JSON.stringify([season.number, episode.number, episode.source_id])

/** Gathers a dub's episodes from all releases that hide it in their videos into a release of its own. */
function buildDubRelease(
  releases: readonly PlayerTranslation[],
  selected: PlayerTranslation,
  wanted: PreferredAudio,
  choice: AudioChoice,
  inventory: AudioInventory,
): PlayerTranslation[] {
  const { label } = wanted.preference
  const carriers = new Set(choice.sourceIds)
  const isLike = ({ audio_mode, episode_numbering, type }: PlayerTranslation) =>
    audio_mode === 'embedded' && episode_numbering === 'title' && type === selected.type
  const parts = releases.filter(isLike).map((release) => {
    const namesake = releaseDisplayName(release) === label
    return filterEpisodes(
      release,
      ({ source_id }) =>
        (namesake || carriers.has(source_id)) && episodeCarriesChoice(source_id, wanted, inventory),
    )
  })
  const seasons = mergeReleaseSeasons(parts)
  const taken = new Set(
    seasons.flatMap((season) => season.episodes.map((episode) => videoKey(episode, season))),
  )
  const dub = { ...selected, title: label, studio: null, seasons }
  return withoutEmptyReleases(
    releases.flatMap((release) => {
      if (!isLike(release)) return [release]
      const rest = filterEpisodes(release, (...video) => !taken.has(videoKey(...video)))
      return release === selected ? [dub, rest] : [rest]
    }),
  )
}

function withoutEmptyReleases(releases: readonly PlayerTranslation[]): PlayerTranslation[] {
  return releases
    .map((release) => filterEpisodes(release, () => true))
    .filter(({ seasons }) => seasons.length > 0)
}
