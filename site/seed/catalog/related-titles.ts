import type { AnimeRelationType } from '@/shared/contracts/anime-detail.contract'
import { allTitles, titleSeed } from '../titles/all'
import type { TitleSeed } from '../titles/title'

/** The inverse of a relation. */
const inverseRelations: Partial<Record<AnimeRelationType, AnimeRelationType>> = {
  SEQUEL: 'PREQUEL',
  PREQUEL: 'SEQUEL',
  SIDE_STORY: 'PARENT',
  SPIN_OFF: 'PARENT',
  SUMMARY: 'PARENT',
}

/** Related titles in both directions. */
export function relationsOf({ id, related }: TitleSeed): { id: number; as: AnimeRelationType }[] {
  const origin = related ? [{ id: related.to, as: inverseRelations[related.as] ?? related.as }] : []
  const derivedTitles = allTitles.flatMap((other) =>
    other.related?.to === id ? [{ id: other.id, as: other.related.as }] : [],
  )
  return [...origin, ...derivedTitles]
}

/** The id of the franchise's first title. */
export function franchiseOf({ id, related }: TitleSeed): number {
  return related ? franchiseOf(titleSeed(related.to)) : id
}

export function intersection<Word>(first: readonly Word[], second: readonly Word[]): Word[] {
  return first.filter((word) => second.includes(word))
}

/** Shared genres and themes. Titles of the same franchise don't count as similar. */
export function similarity(one: TitleSeed, other: TitleSeed): number {
  if (franchiseOf(one) === franchiseOf(other)) return 0
  return (
    2 * intersection(one.genres, other.genres).length +
    3 * intersection(one.themes, other.themes).length
  )
}
