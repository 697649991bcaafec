/*
 * Compares each source's videos with its mapping rules and reports a status and a list of issues.
 * The videos come from the source's releases before any mapping, together with entries for
 * unplayable ones taken from the seeded issues. Issues found by comparison are joined with the
 * seeded ones, and the status is derived from the result. Nothing is stored: each call computes
 * the audit from the current rules.
 */
import { groupByKey } from '@/player/common/arrays'
import type {
  PlayerCatalogAuditResponse,
  PlayerCatalogAuditStatus,
  PlayerCatalogCoordinateResponse,
  PlayerCatalogReview,
} from '@/shared/contracts/admin-video-sources.contract'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { syncJobs } from '../admin/sync-jobs'
import { sourceIssues } from '../seed/admin/video-sources'
import type { World } from '../state-and-clock'
import { type CardRules, mappedEpisodeNumber } from './episode-mapping'
import { catalogOf, episodeMappings, slots, type TitleSource } from './source-catalogs'
import { sourceReleases } from './source-releases'

/**
 * Release 3 gives 'r3'. The embedded release has null, and so do the issues about it.
 */
const releaseId = ({ id, audio_mode }: PlayerTranslation) =>
  audio_mode === 'embedded' ? null : `r${id}`

/**
 * Seeded issues belong to one title and one slot, so the title's other source doesn't show them.
 */
const issuesOf = ({ title, slot }: TitleSource) =>
  sourceIssues.flatMap(({ animeId, slot: faultySlot, issues }) =>
    animeId === title.summary.id && faultySlot === slot ? issues : [],
  )

/** All videos of a source with the source's own numbers, including those that the player doesn't support. */
export function sourceVideos(source: TitleSource): PlayerCatalogCoordinateResponse[] {
  const name = source.title.summary.title_en
  const videos = sourceReleases(source.title, source.slot).flatMap((release) =>
    release.seasons.flatMap(({ number: season, episodes }) =>
      episodes.map(({ number: episode }) => ({
        release_id: releaseId(release),
        season,
        episode,
        title: release.type === 'original' ? null : `${name} ${episode.padStart(2, '0')}`,
        supported: true,
      })),
    ),
  )
  // Each episode named in an issue about an unsupported format becomes an entry of its own. Issues
  // with other codes add no videos.
  const unplayable = issuesOf(source).flatMap((issue) => {
    if (issue.code !== 'unsupported_media_format') return []
    const { release_id, season, episodes } = issue
    return episodes.map((episode) => ({
      release_id,
      season,
      episode,
      title: null,
      supported: false,
    }))
  })
  return [...videos, ...unplayable]
}

/** The results of the last check. A job checks all sources, and saving a source's rules checks that source. */
export function auditSources(
  world: World,
  sources: readonly TitleSource[],
): PlayerCatalogAuditResponse[] {
  const job = syncJobs(world).find(({ job_name }) => job_name === 'player_catalog_sync')
  const lastCheck = Date.parse(job?.last_completed_at ?? '')
  return sources.map((source) => {
    const { title, slot } = source
    const { id: anime_id, title: name } = title.summary
    // The initial rules have revision 1 and a save time of 0. They therefore don't count as
    // curated, and checked_at is the time of the sync job until someone saves.
    const { revision, card, savedAt } = episodeMappings(world).rules(source)
    const { provider, id: catalog_id } = catalogOf(source)
    const videos = catalog_id === null ? [] : sourceVideos(source)
    // A source without videos gets no issues at all, not even for its mapped ranges; its status
    // already says that it is empty.
    const issues =
      videos.length > 0 ? [...rulesIssues(source, videos, card), ...issuesOf(source)] : []
    // A catalog provider other than the slot, together with a null id, occurs only for a blocked
    // title. A null id under the slot's own provider means that there is no entry yet.
    const isBlocked = provider !== slot && catalog_id === null
    // The id is unique per title and slot: title 104 has 208 for the first slot and 209 for the
    // second.
    return {
      id: anime_id * slots.length + slots.indexOf(slot),
      anime_id,
      title: name,
      provider: slot,
      catalog_provider: provider,
      mapping_revision: revision,
      catalog_id,
      status: isBlocked ? 'disabled' : statusOf(catalog_id, videos.length, issues),
      curated: revision > 1,
      available_videos: videos.length,
      issues,
      checked_at: new Date(Math.max(lastCheck, savedAt)).toISOString(),
    }
  })
}

/**
 * The first case that applies wins, so a provider error hides the milder 'review' even if there
 * are other issues.
 */
function statusOf(
  catalogId: number | null,
  videos: number,
  issues: readonly PlayerCatalogReview[],
): PlayerCatalogAuditStatus {
  if (catalogId === null) return 'no_catalog_id'
  if (videos === 0) return 'empty'
  if (issues.some(({ code }) => code === 'provider_error')) return 'provider_error'
  return issues.length > 0 ? 'review' : 'ok'
}

/** Differences between the rules and the source. */
function rulesIssues(
  { title }: TitleSource,
  videos: readonly PlayerCatalogCoordinateResponse[],
  card: CardRules | undefined,
): PlayerCatalogReview[] {
  // Unsupported videos can't be played, so they neither need a mapping nor count as present.
  const playable = videos.filter(({ supported }) => supported)
  // Without a card every episode would be unmapped, so each release is reported once instead.
  if (!card) {
    const releases = new Set(playable.map(({ release_id }) => release_id))
    return [...releases].map((release_id) => ({ code: 'release_requires_mapping', release_id }))
  }
  // An issue names one release and one season, hence the grouping by both.
  const seasons = groupByKey(playable, ({ release_id, season }) => `${release_id}/${season}`)
  const unmapped = seasons.flatMap((season) => {
    const unmappedVideos = season.filter(
      (video) => !mappedEpisodeNumber(card, video.season, video.episode),
    )
    const numbers = unmappedVideos.map(({ episode }) => episode)
    return episodesIssue('unmapped_episodes', season[0].release_id, season[0].season, numbers)
  })
  // The keys leave out the release: one release with the episode is enough, and the issue about a
  // missing one has a null release id.
  const present = new Set(playable.map(({ season, episode }) => `${season}/${episode}`))
  const released = title.summary.episodes_released ?? 0
  const missing = card.ranges.flatMap(({ season, first, last, target_first }) => {
    // Episodes that aren't released yet aren't missing. For source episodes 1 to 24 with
    // target_first 13 and 20 released, min(24, 8) expects only 1 to 8. A range that starts after
    // the last released episode expects none.
    const expected = Math.min(last - first + 1, released - target_first + 1)
    const numbers = Array.from({ length: Math.max(0, expected) }, (_, place) => `${first + place}`)
    const missingEpisodes = numbers.filter((number) => !present.has(`${season}/${number}`))
    return episodesIssue('missing_mapped_episodes', null, season, missingEpisodes)
  })
  return [...unmapped, ...missing]
}

/**
 * Returns a list so that callers can use flatMap; no episodes means no issue.
 */
function episodesIssue(
  code: 'unmapped_episodes' | 'missing_mapped_episodes',
  release_id: string | null,
  season: string,
  episodes: string[],
): PlayerCatalogReview[] {
  return episodes.length > 0 ? [{ code, release_id, season, episodes }] : []
}
