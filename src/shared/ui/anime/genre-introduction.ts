import { genreIntroductions } from '@/shared/contracts/tables/catalog-introductions'

/** Brings all introductions with it: what the first page needs imports this module on demand. */
export function genreIntroduction(genre: string): string {
  if (!Object.hasOwn(genreIntroductions, genre)) throw new TypeError('Unknown catalog genre')
  return genreIntroductions[genre as keyof typeof genreIntroductions]
}
