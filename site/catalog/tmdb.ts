/*
 * Makes up TMDB ids and image lists for titles from the seeded picture files. The posters and
 * banners of all titles form two pools, collected once on import. The list for a title is a run of
 * a pool that starts at its own picture, so it stays the same between calls, and popularity sets
 * its length.
 */
import type {
  ArtworkBindingRequest,
  ArtworkCatalogResponse,
  ArtworkImageResponse,
} from '@/shared/contracts/admin-artwork.contract'
import type { SeededTitle } from '../seed/catalog/catalog'
import { allTitles, titleSeed } from '../seed/titles/all'

/** TMDB has ids of its own. */
const firstId = 240_000
/**
 * Assigned by place in turn, so two of every five pictures have no language and the sixth starts
 * over.
 */
const languages = [null, 'ru', 'ja', 'en', null]

export const pictureSizes = {
  poster: { width: 600, height: 900 },
  banner: { width: 2560, height: 800 },
}

/** A title's own image files, null where it has none. */
export function pictureFiles(id: number): { poster: string | null; banner: string | null } {
  const { unpictured, banner } = titleSeed(id)
  return {
    poster: unpictured ? null : `poster${id}.webp`,
    banner: banner ? `banner${banner}.webp` : null,
  }
}

const files = allTitles.map(({ id }) => pictureFiles(id))
const posters = files.flatMap(({ poster }) => poster ?? [])
/**
 * Titles can share a banner number, and the set keeps such a file from being offered twice.
 */
const banners = [...new Set(files.flatMap(({ banner }) => banner ?? []))]

/** The TMDB movie, or first season of the TMDB series, that matches a title. */
export function tmdbBinding({ id, format }: SeededTitle['summary']): ArtworkBindingRequest {
  // The offset keeps ids distinct, so title 21 becomes 240021.
  const tmdb_id = firstId + id
  return format === 'MOVIE'
    ? { media_type: 'movie', tmdb_id, season_number: null }
    : { media_type: 'tv', tmdb_id, season_number: 1 }
}

/** The images that TMDB offers for a title, its own first. Popular titles have hundreds. */
export function tmdbPictures({ summary, popularity }: SeededTitle): ArtworkCatalogResponse {
  const own = pictureFiles(summary.id)
  // The eighth power favors the very top. A popularity of 60,000 allows 304 posters, but half of
  // that gives a factor of 1/256 and only 5 posters. The size of the pool limits the list as well.
  const popularityFactor = (popularity / 60_000) ** 8
  return {
    posters: rankPictures(posters, own.poster, 4 + 300 * popularityFactor, 'poster'),
    banners: rankPictures(banners, own.banner, 2 + 60 * popularityFactor, 'banner'),
    default_poster: own.poster && originalUrl(own.poster),
    default_banner: own.banner && originalUrl(own.banner),
  }
}

function rankPictures(
  pictures: readonly string[],
  own: string | null,
  count: number,
  kind: keyof typeof pictureSizes,
): ArtworkImageResponse[] {
  // A title without a picture of its own gets no others either.
  if (!own) return []
  // The pool is rotated rather than cut: with a, b, c and b as its own, the order is b, c, a.
  const start = pictures.indexOf(own)
  return [...pictures.slice(start), ...pictures.slice(0, start)]
    .slice(0, count)
    .map((file, place) => ({
      path: `/${file}`,
      url: originalUrl(file),
      preview_url: `/t/p/${kind === 'poster' ? 'w185' : 'w300'}/${file}`,
      ...pictureSizes[kind],
      language: languages[place % languages.length] ?? null,
      rating: Math.max(0, 5.8 - place / 10),
      votes: Math.max(0, 40 - place),
    }))
}

function originalUrl(file: string): string {
  return `/t/p/original/${file}`
}
