/*
 * Splits a title's relations by type and draws one labelled shelf for each type. The grouping is a
 * pure function, and the insertion order of its map decides the order of the sections.
 */
import { useId } from 'react'
import type {
  AnimeRelationResponse,
  AnimeRelationType,
} from '@/shared/contracts/anime-detail.contract'
import { animeRelationLabel } from '@/shared/ui/anime/anime-labels'
import { AnimeShelf } from './anime-shelf'

export function AnimeRelationGroups({ relations }: { relations: AnimeRelationResponse[] }) {
  // Joined with the type, it gives each heading an id that its section can refer to and that stays
  // unique across component instances.
  const id = useId()
  return (
    <div className="relations">
      {[...groupRelationsByType(relations)].map(([type, titles]) => (
        <section key={type} aria-labelledby={`${id}${type}`}>
          <h3 id={`${id}${type}`} className="type-title mb-3">
            {animeRelationLabel(type)}
          </h3>
          <AnimeShelf name={type} titles={titles} />
        </section>
      ))}
    </div>
  )
}

/** In order of first appearance. */
export function groupRelationsByType(
  relations: readonly AnimeRelationResponse[],
): Map<AnimeRelationType, AnimeRelationResponse[]> {
  const groups = new Map<AnimeRelationType, AnimeRelationResponse[]>()
  // A sequel, a prequel and another sequel give two groups: both sequels first, then the prequel.
  for (const relation of relations) {
    const group = groups.get(relation.relation_type)
    if (group) group.push(relation)
    else groups.set(relation.relation_type, [relation])
  }
  return groups
}
