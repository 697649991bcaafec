import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { AnimeRelationType, AnimeTheme } from '@/shared/contracts/anime-detail.contract'
import type { AnimeSeason, RandomAnimeGenre } from '@/shared/contracts/catalog.contract'

/** A made-up title. The rest of its data is generated from this. */
export interface TitleSeed {
  /** Also part of its poster's file name. */
  id: number
  title: string | null
  english: string
  romaji?: string
  native?: string
  synonyms?: string[]
  run: Run
  genres: RandomAnimeGenre[]
  themes: AnimeTheme[]
  /** This title's relation to another one. */
  related?: { as: AnimeRelationType; to: number }
  rating?: number
  banner?: string
  /** Has neither poster nor banner. */
  unpictured?: true
  story: string | null
}

export type Run = { format: AnimeFormat; episodes: number | null } & (
  | { season: AnimeSeason; year: number; stopped?: 'HIATUS' | 'CANCELLED'; out?: number }
  /** Number of released episodes. The next one is always less than a week away. */
  | { airing: number }
  /** Days until the first episode. */
  | { startsIn: number }
  | { announced: true }
)
