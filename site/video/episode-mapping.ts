import { type Static, Type } from 'typebox'
import { check } from '@/shared/contracts/check'
import { oneOf, positiveInteger, record } from '@/shared/contracts/schemas'
import { ApiError } from '../api'
import type { SeededTitle } from '../seed/catalog/catalog'

const text = Type.String({ minLength: 1 })

/** Consecutive episodes of the source, and the title's number of the first one. */
const EpisodeRange = record({
  season: text,
  first: positiveInteger,
  last: positiveInteger,
  target_first: positiveInteger,
})
export type EpisodeRange = Static<typeof EpisodeRange>

/** Maps a source's videos to episodes of a title. */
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
 * Parses the rules that an administrator has written. Each source here has the videos of a single title. If the source
 * is a collection, the title must own the videos that no range maps.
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
  const isValid =
    !card || (card.anime_id === summary.id && areDisjoint(card.ranges, summary.episodes))
  const hasOwner = card?.collection_owner === true
  if (!isValid || (isCollection && !hasOwner)) throw new ApiError(422, 'VALIDATION_ERROR')
  return card
}

/** Whether no video or episode is mapped twice, and all episodes exist. */
function areDisjoint(ranges: readonly EpisodeRange[], episodes: number | null): boolean {
  const used = new Set<string>()
  for (const { season, first, last, target_first } of ranges) {
    const lastTarget = target_first + last - first
    if (last < first || lastTarget > (episodes ?? 10_000)) return false
    for (let number = first; number <= last; number += 1) {
      const keys = [`${season}/${number}`, `${target_first + number - first}`]
      if (keys.some((place) => used.has(place))) return false
      for (const place of keys) used.add(place)
    }
  }
  return true
}

/** The title's number of a source's episode, undefined if no rule maps it. */
export function mappedEpisodeNumber(
  card: CardRules | undefined,
  season: string,
  episode: string,
): number | undefined {
  const number = Number(episode)
  const range = card?.ranges.find(
    (range) => range.season === season && range.first <= number && number <= range.last,
  )
  return range && range.target_first + number - range.first
}
