/*
 * Suggests titles that go with a given set, either by weighing the labels they share or by
 * following seeded relations. Both functions choose from the list they receive and leave out the
 * given titles themselves.
 */
import type { SeededTitle } from '../seed/catalog/catalog'
import { relationsOf } from '../seed/catalog/related-titles'
import { titleSeed } from '../seed/titles/all'

const labelsOf = ({ summary, themes }: SeededTitle): string[] => [...summary.genres, ...themes]

/** Titles that share genres and themes with the given ones, the closest first. */
export function recommend(titles: readonly SeededTitle[], ids: readonly number[]): SeededTitle[] {
  const givenIds = new Set(ids)
  // Tells how many of the given titles have a label, so one that two of them share weighs 2.
  const labelCounts = new Map<string, number>()
  for (const title of titles.filter(({ summary }) => givenIds.has(summary.id))) {
    for (const label of labelsOf(title)) labelCounts.set(label, (labelCounts.get(label) ?? 0) + 1)
  }
  const score = (title: SeededTitle) => {
    const labels = labelsOf(title)
    const shared = labels.reduce((sum, label) => sum + (labelCounts.get(label) ?? 0), 0)
    // The root keeps titles with many labels from winning by number alone. With 4 labels, a shared
    // sum of 3 and a popularity of 30,000, the score is 3 / 2 * 1.5 = 2.25. Without labels, the
    // divisor of 1 makes it 0 instead of NaN.
    return (shared / Math.sqrt(labels.length || 1)) * (1 + title.popularity / 60_000)
  }
  return titles
    .filter(({ summary }) => !givenIds.has(summary.id) && summary.status !== 'NOT_YET_RELEASED')
    .map((title) => ({ title, score: score(title) }))
    .filter((candidate) => candidate.score > 0)
    .sort((one, other) => other.score - one.score)
    .map(({ title }) => title)
}

/** Sequels, side stories and the like of the given titles. */
export function relatedTo(titles: readonly SeededTitle[], ids: readonly number[]): SeededTitle[] {
  const givenIds = new Set(ids)
  const related = new Set(
    titles
      .filter(({ summary }) => givenIds.has(summary.id))
      .flatMap(({ summary }) => relationsOf(titleSeed(summary.id)).map(({ id }) => id)),
  )
  // Related ids that aren't in the list drop out, and the rest keep the order of the list.
  return titles.filter(({ summary }) => related.has(summary.id) && !givenIds.has(summary.id))
}
