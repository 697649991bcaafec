/*
 * Shows an anime's poster, title and year without a wrapper, so that the surrounding button or box
 * lays them out. The image's alt is empty because the title stands beside it as text.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

/** An anime among the search results, or the chosen one. */
export function WatchAnimeRow({ anime }: { anime: AnimeResponse }) {
  const { image, image_dimensions: dimensions, year } = anime
  return (
    <>
      <span className="poster">
        <AnimeImage src={image} alt="" dimensions={dimensions} sizes="2.5rem" />
      </span>
      <b className="clamp-1">{animeDisplayTitle(anime)}</b>
      <span className="type-meta">{year ?? 'Год неизвестен'}</span>
    </>
  )
}
