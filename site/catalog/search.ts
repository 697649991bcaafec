import type { SeededTitle } from '../seed/catalog/catalog'
import { titleSeed } from '../seed/titles/all'

/** Words in lower case, without punctuation, and with "е" for "ё", which few people type. */
export function wordsOf(text: string): string[] {
  const plain = text.toLowerCase().replaceAll('ё', 'е').normalize('NFKC')
  return plain.match(/[\p{L}\p{N}]+/gu) ?? []
}

function namesOf({ summary }: SeededTitle): string[] {
  const { title, title_en, title_romaji, title_native, id } = summary
  const names = [title, title_en, title_romaji, title_native, ...(titleSeed(id).synonyms ?? [])]
  return names.filter((name) => name !== null)
}

/** How well a name matches: 3 for a prefix, 2 for later words in a row, 1 for scattered word prefixes. */
function rankMatch(name: string, query: readonly string[]): number {
  const words = wordsOf(name)
  const line = ` ${words.join(' ')}`
  const wanted = ` ${query.join(' ')}`
  if (line.startsWith(wanted)) return 3
  if (line.includes(wanted)) return 2
  return query.every((part) => words.some((word) => word.startsWith(part))) ? 1 : 0
}

/** Titles whose names contain every word of the text or a prefix of it, best matches first. */
export function searchTitles(titles: readonly SeededTitle[], text: string): SeededTitle[] {
  const query = wordsOf(text)
  if (query.length === 0) return []
  return titles
    .map((title) => ({
      title,
      rank: Math.max(...namesOf(title).map((name) => rankMatch(name, query))),
    }))
    .filter(({ rank }) => rank > 0)
    .sort((one, other) => other.rank - one.rank || other.title.popularity - one.title.popularity)
    .map(({ title }) => title)
}
