import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'

type Entries = readonly AnimeListEntryResponse[]

const indexes = new WeakMap<Entries, Map<number, AnimeListEntryResponse>>()

/** Uses an index that is built once per list, because every card looks up its entry. */
export function findAnimeListEntry(list: Entries, animeId: number): AnimeListEntryResponse | null {
  let index = indexes.get(list)
  if (!index) {
    index = new Map(list.map((entry) => [entry.anilist_id, entry]))
    indexes.set(list, index)
  }
  return index.get(animeId) ?? null
}
