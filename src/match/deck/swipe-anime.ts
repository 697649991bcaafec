import type { ImageDimensionsResponse } from '@/shared/contracts/anime.contract'
import type { MatchAnimeCard } from '@/shared/contracts/match.contract'

/** A title of the catalogue or of a shared queue. Only the catalogue knows the dimensions of its image. */
export type SwipeAnime = Omit<MatchAnimeCard, 'title_romaji'> & {
  image_dimensions?: ImageDimensionsResponse | null
}
