import type { ImageDimensionsResponse } from '@/shared/contracts/anime.contract'
import type { MatchAnimeCard } from '@/shared/contracts/match.contract'

/** A title of the catalogue or of a shared queue. Only the catalogue knows how large its picture is. */
export type SwipeAnime = Omit<MatchAnimeCard, 'title_romaji'> & {
  image_dimensions?: ImageDimensionsResponse | null
}
