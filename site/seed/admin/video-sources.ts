/*
 * Supplies the video side of the admin seed: rules that map a provider's seasons and episodes to a
 * title's own numbering, and a list of source problems kept apart from them. `seedRules` takes a
 * title's ranges from the hand-written table if it has an entry there, and otherwise cuts the
 * title into blocks of `episodesInSeason`.
 */
import type { PlayerCatalogReview } from '@/shared/contracts/admin-video-sources.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import type { CardRules, EpisodeRange } from '../../video/episode-mapping'
import type { SeededTitle } from '../catalog/catalog'

/** Providers split longer titles into seasons of this length. */
export const episodesInSeason = 26

/** Incomplete or outdated mapping rules, by title id. */
const openRules: Record<number, EpisodeRange[]> = {
  209: [],
  332: [{ season: '1', first: 1, last: 26, target_first: 1 }],
  405: [],
  440: [{ season: '1', first: 1, last: 26, target_first: 1 }],
  518: [
    { season: '1', first: 1, last: 26, target_first: 1 },
    { season: '3', first: 1, last: 25, target_first: 27 },
  ],
  548: [{ season: '1', first: 1, last: 24, target_first: 1 }],
  615: [{ season: '1', first: 3, last: 26, target_first: 1 }],
}

/** A title's initial mapping rules, none if its source hasn't been reviewed yet. */
export function seedRules({ summary }: SeededTitle, isCollection: boolean): CardRules | undefined {
  const { id, episodes, episodes_released } = summary
  // With no announced total, one more season is allowed beyond what is out: 30 released episodes
  // give a count of 56, and so the ranges 1–26, 27–52 and 53–56.
  const count = episodes ?? (episodes_released ?? 0) + episodesInSeason
  const ranges =
    openRules[id] ??
    Array.from({ length: Math.ceil(count / episodesInSeason) }, (_, season) => {
      // `season` counts from zero here. Generated ranges keep the title's continuous numbering, so
      // season 2 starts at 27 on both sides, unlike the hand-written season 3 of title 518, which
      // restarts at 1 and needs `target_first: 27`.
      const first = season * episodesInSeason + 1
      const last = Math.min(count, first + episodesInSeason - 1)
      return { season: String(season + 1), first, last, target_first: first }
    })
  // An empty array in `openRules` isn't nullish, so `??` keeps it and the title ends here without
  // rules. A count of zero ends here too.
  if (ranges.length === 0) return undefined
  const evidence = [`https://episodes.vantik.example/${id}`]
  return { anime_id: id, ...(isCollection && { collection_owner: true }), ranges, evidence }
}

interface SourceIssues {
  animeId: number
  slot: PlayerProvider
  issues: PlayerCatalogReview[]
}

/** Problems of the sources themselves, which no mapping rule can fix. */
export const sourceIssues: SourceIssues[] = [
  {
    animeId: 223,
    slot: 'kodik',
    issues: [{ code: 'different_catalog_id', release_id: 'r3' }],
  },
  {
    animeId: 309,
    slot: 'cdnvideohub',
    issues: [{ code: 'mapping_changed' }],
  },
  {
    animeId: 401,
    slot: 'kodik',
    issues: [
      { code: 'unmapped_release', release_id: 'r6' },
      {
        code: 'multiple_episode_sources',
        release_id: 'r3',
        season: '1',
        episodes: ['7', '8', '9', '12'],
      },
    ],
  },
  {
    animeId: 433,
    slot: 'cdnvideohub',
    issues: [
      {
        code: 'unsupported_media_format',
        release_id: 'r1',
        season: '0',
        episodes: ['1', '2', '3', 'SP'],
      },
    ],
  },
  {
    animeId: 524,
    slot: 'kodik',
    issues: [{ code: 'provider_error', error_code: 'HTTP_503' }],
  },
  {
    animeId: 542,
    slot: 'cdnvideohub',
    issues: [{ code: 'provider_error', error_code: 'CATALOG_TIMEOUT' }],
  },
]
