import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { AnimeRelationType, AnimeTheme } from '@/shared/contracts/anime-detail.contract'
import type { AnimeSeason, RandomAnimeGenre } from '@/shared/contracts/catalog.contract'

/** One invented title, as it is written down. The rest of its record follows from this. */
export interface TitleSeed {
  /** Also names its poster. */
  id: number
  title: string | null
  english: string
  romaji?: string
  native?: string
  synonyms?: string[]
  run: Run
  genres: RandomAnimeGenre[]
  themes: AnimeTheme[]
  /** What this title is to another one. */
  related?: { as: AnimeRelationType; to: number }
  rating?: number
  banner?: string
  /** Has no pictures at all. */
  unpictured?: true
  story: string | null
}

export type Run = { format: AnimeFormat; episodes: number | null } & (
  | { season: AnimeSeason; year: number; stopped?: 'HIATUS' | 'CANCELLED'; out?: number }
  /** How many episodes are out; the next one comes within a week, whatever day it is. */
  | { airing: number }
  /** Days until the first episode. */
  | { startsIn: number }
  | { announced: true }
)
