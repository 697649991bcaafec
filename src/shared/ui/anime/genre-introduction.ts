import { genreIntroductions } from '@/shared/contracts/tables/catalog-introductions'

/** Imports the texts of all genres: keep this module out of the initial chunk. */
export function genreIntroduction(genre: string): string {
  if (!Object.hasOwn(genreIntroductions, genre)) throw new TypeError('Unknown catalog genre')
  return genreIntroductions[genre as keyof typeof genreIntroductions]
}
