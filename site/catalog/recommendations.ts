import type { SeededTitle } from '../seed/catalog/catalog'
import { relationsOf } from '../seed/catalog/related-titles'
import { titleSeed } from '../seed/titles/all'

const labelsOf = ({ summary, themes }: SeededTitle): string[] => [...summary.genres, ...themes]

/** Titles that share genres and themes with the given ones, the closest first. */
export function recommend(titles: readonly SeededTitle[], ids: readonly number[]): SeededTitle[] {
  const known = new Set(ids)
  const taste = new Map<string, number>()
  for (const title of titles.filter(({ summary }) => known.has(summary.id))) {
    for (const label of labelsOf(title)) taste.set(label, (taste.get(label) ?? 0) + 1)
  }
  const closeness = (title: SeededTitle) => {
    const labels = labelsOf(title)
    const shared = labels.reduce((sum, label) => sum + (taste.get(label) ?? 0), 0)
    return (shared / Math.sqrt(labels.length || 1)) * (1 + title.popularity / 60_000)
  }
  return titles
    .filter(({ summary }) => !known.has(summary.id) && summary.status !== 'NOT_YET_RELEASED')
    .map((title) => ({ title, closeness: closeness(title) }))
    .filter((candidate) => candidate.closeness > 0)
    .sort((one, other) => other.closeness - one.closeness)
    .map(({ title }) => title)
}

/** Sequels, side stories and the like of the given titles. */
export function relatedTo(titles: readonly SeededTitle[], ids: readonly number[]): SeededTitle[] {
  const known = new Set(ids)
  const related = new Set(
    titles
      .filter(({ summary }) => known.has(summary.id))
      .flatMap(({ summary }) => relationsOf(titleSeed(summary.id)).map(({ id }) => id)),
  )
  return titles.filter(({ summary }) => related.has(summary.id) && !known.has(summary.id))
}
