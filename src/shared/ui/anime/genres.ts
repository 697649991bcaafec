import { type BrowsableGenre, catalogFilterOptions } from '@/shared/contracts/tables/catalog'

const { genres, genreMetadata } = catalogFilterOptions

interface GenreCard {
  name: BrowsableGenre
  label: string
  /** A picture for each theme of the site. */
  covers: { default: string; alternative: string }
}

/** One for each genre that has a page, in the catalogue's order. */
export const genreCards: readonly GenreCard[] = genres.map(({ value, label }) => {
  const slug = value.toLowerCase().replaceAll(' ', '-')
  const covers = {
    default: `/genre-covers/${slug}.jpg`,
    alternative: `/genre-covers/alternative/${slug}.webp`,
  }
  return { name: value, label, covers }
})

/** The genre whose page a code or a Russian label leads to; null when there is none. */
export function resolveGenre(genre: string): BrowsableGenre | null {
  return genres.find(({ value, label }) => value === genre || label === genre)?.value ?? null
}

/** The Russian label of a code or a label; null for a genre that the catalogue doesn't know. */
export function genreLabel(genre: string): string | null {
  return genreMetadata.find(({ value, label }) => value === genre || label === genre)?.label ?? null
}

export function genreHeading(label: string): string {
  return `Аниме в жанре «${label}»`
}
