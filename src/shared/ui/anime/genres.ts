import { type BrowsableGenre, catalogFilterOptions } from '@/shared/contracts/tables/catalog'

const { genres, genreMetadata } = catalogFilterOptions

interface GenreCard {
  name: BrowsableGenre
  label: string
  /** One image for each theme. */
  covers: { default: string; alternative: string }
}

/** The genres that have a page, in the order of the catalogue. */
export const genreCards: readonly GenreCard[] = genres.map(({ value, label }) => {
  const slug = value.toLowerCase().replaceAll(' ', '-')
  const covers = {
    default: `/genre-covers/${slug}.jpg`,
    alternative: `/genre-covers/alternative/${slug}.webp`,
  }
  return { name: value, label, covers }
})

/** Finds a genre with a page by its code or its Russian label. */
export function resolveGenre(genre: string): BrowsableGenre | null {
  return genres.find(({ value, label }) => value === genre || label === genre)?.value ?? null
}

/** Accepts a code or a Russian label. Null for an unknown genre. */
export function genreLabel(genre: string): string | null {
  return genreMetadata.find(({ value, label }) => value === genre || label === genre)?.label ?? null
}

export function genreHeading(label: string): string {
  return `Аниме в жанре «${label}»`
}
