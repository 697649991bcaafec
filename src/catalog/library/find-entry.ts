import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'

type Entries = readonly AnimeListEntryResponse[]

const indexes = new WeakMap<Entries, Map<number, AnimeListEntryResponse>>()

/** A title's entry, by an index that is built once a list, however many cards ask. */
export function findAnimeListEntry(list: Entries, animeId: number): AnimeListEntryResponse | null {
  let index = indexes.get(list)
  if (!index) {
    index = new Map(list.map((entry) => [entry.anilist_id, entry]))
    indexes.set(list, index)
  }
  return index.get(animeId) ?? null
}
