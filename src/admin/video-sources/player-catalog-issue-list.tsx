/*
 * Turns the issues of one audit into a folded list with one entry per topic. Issues of the same
 * topic share a heading, and those that carry episodes add a line with their season and its
 * episode ranges.
 */
import { groupByKey } from '@/player/common/arrays'
import type { PlayerCatalogReview } from '@/shared/contracts/admin-video-sources.contract'
import { formatEpisodeRanges } from './episode-ranges'
import { playerCatalogIssueLabels } from './video-source-labels'

/**
 * Only some kinds of issue have this field, so its presence is tested first; null stands for both
 * a missing field and a null release.
 */
const releaseOf = (issue: PlayerCatalogReview) => ('release_id' in issue ? issue.release_id : null)
const errorOf = (issue: PlayerCatalogReview) => ('error_code' in issue ? issue.error_code : null)
/**
 * Two unmapped_episodes issues without a release, for seasons 1 and 2, both give
 * ["unmapped_episodes",null,null] and so share one entry.
 */
const topicOf = (issue: PlayerCatalogReview) =>
  JSON.stringify([issue.code, releaseOf(issue), errorOf(issue)])

/** Groups the same issue in several seasons of a release. */
export function PlayerCatalogIssueList({ issues }: { issues: readonly PlayerCatalogReview[] }) {
  // The summary counts single issues, not topics, so it can exceed the number of entries below.
  return (
    <details className="catalog-issues">
      <summary>Что требует проверки ({issues.length})</summary>
      <ul>
        {groupByKey(issues, topicOf).map((group) => (
          <li key={topicOf(group[0])}>
            <p>
              {playerCatalogIssueLabels[group[0].code]}{' '}
              <span className="type-meta">{releaseOf(group[0]) ?? errorOf(group[0])}</span>
            </p>
            {group.map(
              (issue, index) =>
                'episodes' in issue && (
                  // biome-ignore lint/suspicious/noArrayIndexKey: a source may contain a season twice
                  <p key={index} className="type-meta num flex gap-3">
                    <span className="flex-none">Сезон {issue.season}</span>
                    <span>{formatEpisodeRanges(issue.episodes)}</span>
                  </p>
                ),
            )}
          </li>
        ))}
      </ul>
    </details>
  )
}
