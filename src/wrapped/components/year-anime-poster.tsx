/*
 * Shows posters of the review's anime, either alone or as a list of links to the anime pages. Both
 * forms share one image component, so the address and the alternative text are worked out in the
 * same way.
 */
import { Link } from 'react-router'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { YearInReviewAnimeResponse } from '@/shared/contracts/year-in-review.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { yearAnimeTitle } from '../review-formats'

interface YearAnimePosterProps {
  anime: YearInReviewAnimeResponse
  /** Loads the full-size image, for a large poster. */
  nativeWhenUnknown?: boolean
}

/** Fills its container. */
export function YearAnimePoster({ anime, nativeWhenUnknown }: YearAnimePosterProps) {
  // A missing address becomes null for the image component.
  return (
    <AnimeImage
      src={absoluteImageUrl(anime.image_url) ?? null}
      alt={yearAnimeTitle(anime)}
      loading="lazy"
      nativeWhenUnknown={nativeWhenUnknown}
      className="cover"
    />
  )
}

/**
 * The links contain no text, so the poster's alternative text is what names them for screen
 * readers. The order of the items is kept.
 */
export function YearPosterLinks({ items }: { items: readonly YearInReviewAnimeResponse[] }) {
  return (
    <ul className="year-posters">
      {items.map((anime, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a title may occur twice
        <li key={index}>
          <Link to={`/anime/${anime.anime_id}`} className="poster year-poster">
            <YearAnimePoster anime={anime} />
          </Link>
        </li>
      ))}
    </ul>
  )
}
