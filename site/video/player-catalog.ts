/*
 * Builds the releases that the player offers for a title. The source's releases are combined with
 * the mapping rules, which split each one into episodes with the title's numbers and episodes that
 * keep the source's numbers.
 */
import type {
  EpisodeNumbering,
  PlayerCatalog,
  PlayerEpisode,
  PlayerProvider,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { ApiError } from '../api'
import type { SeededTitle } from '../seed/catalog/catalog'
import type { World } from '../state-and-clock'
import { type CardRules, mappedEpisodeNumber } from './episode-mapping'
import { episodeMappings } from './source-catalogs'
import { isBlocked, sourceReleases } from './source-releases'

/**
 * Narrows a query or path value to a provider; a missing name fails with 422 like an unknown one.
 */
export function requireProvider(name: string | undefined): PlayerProvider {
  if (name !== 'cdnvideohub' && name !== 'kodik') throw new ApiError(422, 'VALIDATION_ERROR')
  return name
}

/** A title's releases from one provider, numbered by the mapping rules. */
export function playerCatalog(
  world: World,
  title: SeededTitle,
  slot: PlayerProvider,
): PlayerCatalog {
  if (isBlocked(title, slot)) throw new ApiError(451, 'VIDEO_TITLE_BLOCKED')
  const { card } = episodeMappings(world).rules({ title, slot })
  const translations = sourceReleases(title, slot).flatMap((release) => applyRules(release, card))
  return { translations }
}

/** Episodes without a mapping can be watched too. They keep the source's numbers, in a release of their own. */
function applyRules(release: PlayerTranslation, card: CardRules | undefined): PlayerTranslation[] {
  // Copies the release with the episodes that the callback returns for each original one, and
  // drops seasons left without episodes.
  const withEpisodes = (
    episode_numbering: EpisodeNumbering,
    select: (episode: PlayerEpisode, number: number | undefined) => PlayerEpisode[],
  ): PlayerTranslation => ({
    ...release,
    episode_numbering,
    seasons: release.seasons
      .map((season) => ({
        ...season,
        episodes: season.episodes.flatMap((episode) =>
          select(episode, mappedEpisodeNumber(card, season.number, episode.number)),
        ),
      }))
      .filter(({ episodes }) => episodes.length > 0),
  })
  const confirmed = withEpisodes(card?.numbering ?? 'title', (episode, number) => {
    if (number === undefined) return []
    // Labels are ordered by the title's numbers, so episode 1 reads index 0. Without a label
    // there, the source's own one stays.
    const display_label = card?.labels?.[number - 1] ?? episode.display_label
    // Only the number and label change. The source token stays, so it still identifies the episode
    // after renumbering.
    return [{ ...episode, display_label, number: String(number) }]
  })
  const others = withEpisodes('source', (episode, number) =>
    number === undefined ? [episode] : [],
  )
  // With a range of episodes 1 to 12 and target_first 13, episode 3 becomes 15, while episode 13
  // goes to the others. If one part is empty, the other is returned alone under the release's
  // usual title.
  if (others.seasons.length === 0) return [confirmed]
  if (confirmed.seasons.length === 0) return [others]
  // The new words go before a '.Subtitles' ending, so that the title still ends with it.
  const title = release.title.replace(/(\.Subtitles)?$/, ': остальные серии$1')
  return [confirmed, { ...others, title, studio: null }]
}
