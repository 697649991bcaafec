import { type Static, Type } from 'typebox'
import { check } from '@/shared/contracts/check'
import { oneOf, positiveInteger, record } from '@/shared/contracts/schemas'
import { ApiError } from '../api'
import type { SeededTitle } from '../seed/catalog/catalog'

const text = Type.String({ minLength: 1 })

/** Episodes that follow each other in the source, and the title's own number of the first. */
const EpisodeRange = record({
  season: text,
  first: positiveInteger,
  last: positiveInteger,
  target_first: positiveInteger,
})
export type EpisodeRange = Static<typeof EpisodeRange>

/** Which of a source's videos are episodes of a title. */
const CardRules = record({
  anime_id: positiveInteger,
  ranges: Type.Array(EpisodeRange),
  evidence: Type.Array(text),
  numbering: Type.Optional(oneOf(['title', 'edition'])),
  labels: Type.Optional(Type.Array(text)),
  collection_owner: Type.Optional(Type.Boolean()),
  collection_seasons: Type.Optional(Type.Array(text)),
})
export type CardRules = Static<typeof CardRules>

const isRules = check(record({ cards: Type.Array(CardRules, { maxItems: 1 }) }))

/**
 * The rules that an administrator has written. A source here has the videos of one title only; where that is a
 * collection, the title has to take what no range assigns.
 */
export function parseMappingRules(
  text: string,
  { summary }: SeededTitle,
  isCollection: boolean,
): CardRules | undefined {
  let rules: unknown
  try {
    rules = JSON.parse(text)
  } catch {
    throw new ApiError(422, 'VALIDATION_ERROR')
  }
  if (!isRules(rules)) throw new ApiError(422, 'VALIDATION_ERROR')
  const [card] = rules.cards
  const isFitting =
    !card || (card.anime_id === summary.id && areApart(card.ranges, summary.episodes))
  const hasOwner = card?.collection_owner === true
  if (!isFitting || (isCollection && !hasOwner)) throw new ApiError(422, 'VALIDATION_ERROR')
  return card
}

/** Whether no two ranges take the same video or the same episode, and all stay within the title. */
function areApart(ranges: readonly EpisodeRange[], episodes: number | null): boolean {
  const taken = new Set<string>()
  for (const { season, first, last, target_first } of ranges) {
    const lastTarget = target_first + last - first
    if (last < first || lastTarget > (episodes ?? 10_000)) return false
    for (let number = first; number <= last; number += 1) {
      const places = [`${season}/${number}`, `${target_first + number - first}`]
      if (places.some((place) => taken.has(place))) return false
      for (const place of places) taken.add(place)
    }
  }
  return true
}

/** The title's own number of an episode of the source, when the rules confirm it. */
export function mappedEpisodeNumber(
  card: CardRules | undefined,
  season: string,
  episode: string,
): number | undefined {
  const number = Number(episode)
  const range = card?.ranges.find(
    (known) => known.season === season && known.first <= number && number <= known.last,
  )
  return range && range.target_first + number - range.first
}
