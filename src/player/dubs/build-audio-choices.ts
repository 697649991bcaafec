/*
 * Turns the audio inventory into the list of dubs that can be chosen, each with the videos that
 * carry it. Choices are collected per embedded release, merged across releases, widened by
 * releases that share the dub's name, and last joined with entries that lack a language. The first
 * video found stays `sourceId`, as the later steps only append to `sourceIds`.
 */
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { groupByKey, onlyOne } from '../common/arrays'
import {
  type AudioChoice,
  type AudioInventory,
  dubsOf,
  releaseHoldsChoiceSource,
  releaseSourceIds,
} from './audio-choice'
import { audioPreferenceMatches, dubKey } from './audio-tracks'
import { releaseDisplayName, unknownDubLabel } from './dub-names'

/** The dubs embedded in a release's videos, as far as the inventory knows them. */
export function releaseAudioChoices(
  release: PlayerTranslation,
  inventory: AudioInventory,
): AudioChoice[] {
  if (release.audio_mode !== 'embedded') return []
  const found = new Map<string, AudioChoice>()
  // The set makes a video listed under several episode numbers count once.
  for (const sourceId of new Set(releaseSourceIds(release))) {
    const record = inventory.get(sourceId)
    for (const [key, preference] of record ? dubsOf(record) : []) {
      const choice = found.get(key)
      if (choice) choice.sourceIds.push(sourceId)
      else found.set(key, { sourceId, sourceIds: [sourceId], preference })
    }
  }
  return [...found.values()]
}

/** All named dubs that are embedded in the title's videos. */
export function buildAudioChoices(
  releases: readonly PlayerTranslation[],
  inventory: AudioInventory,
): AudioChoice[] {
  const named = releases
    .flatMap((release) => releaseAudioChoices(release, inventory))
    .filter(({ preference }) => preference.label !== unknownDubLabel)
  const choices = mergeSameDubs(named).map((choice) => withSameNameReleases(choice, releases))
  return mergeUnknownLanguages(choices)
}

function mergeSameDubs(choices: AudioChoice[]): AudioChoice[] {
  return groupByKey(choices, ({ preference }) => dubKey(preference)).map(([first, ...rest]) =>
    withSources(
      first,
      rest.flatMap(({ sourceIds }) => sourceIds),
    ),
  )
}

/** Adds the videos of separate releases with the same name as the dub. */
function withSameNameReleases(
  choice: AudioChoice,
  releases: readonly PlayerTranslation[],
): AudioChoice {
  // If the dub's video is in no release or in several, there is no single release to compare with,
  // and the choice stays as it is.
  const sourceRelease = onlyOne(
    releases.filter((release) => releaseHoldsChoiceSource(release, choice)),
  )
  if (!sourceRelease) return choice
  // For a dub "Сова" from an embedded release with title numbering, another such release named
  // "Сова" adds its videos even without an inventory record. One with the numbering 'edition' adds
  // none.
  const sameNameReleases = releases.filter(
    (release) =>
      release.audio_mode === sourceRelease.audio_mode &&
      release.type === sourceRelease.type &&
      release.episode_numbering === sourceRelease.episode_numbering &&
      releaseDisplayName(release) === choice.preference.label,
  )
  return withSources(choice, sameNameReleases.flatMap(releaseSourceIds))
}

/**
 * Merges a dub without a language into the one dub of the same name that has one. If there are several, it stays
 * separate.
 */
function mergeUnknownLanguages(choices: AudioChoice[]): AudioChoice[] {
  // Maps each original choice to its current version, so the loop can replace or remove entries
  // while it searches the unchanged `choices`. A replaced entry keeps its place in the list.
  const merged = new Map(choices.map((choice) => [choice, choice]))
  for (const choice of choices) {
    if (choice.preference.language !== null) continue
    const match = onlyOne(
      choices.filter(
        ({ preference }) =>
          preference.language !== null && audioPreferenceMatches(preference, choice.preference),
      ),
    )
    if (!match) continue
    merged.set(match, withSources(match, choice.sourceIds))
    merged.delete(choice)
  }
  return [...merged.values()]
}

/**
 * The choice's own videos stay in front and repeats are dropped: [b] plus [a, b] gives [b, a].
 */
function withSources(choice: AudioChoice, sourceIds: readonly string[]): AudioChoice {
  return { ...choice, sourceIds: [...new Set([...choice.sourceIds, ...sourceIds])] }
}
