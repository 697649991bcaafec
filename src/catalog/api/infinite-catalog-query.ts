import { infiniteQueryOptions, skipToken, useInfiniteQuery } from '@tanstack/react-query'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'

export const firstCatalogPage = 1

/** A list goes on after a page that is exactly full; a misbehaving server's overfull page ends it. */
export function nextPageWhenFull(pageSize: number) {
  return (lastPage: readonly unknown[], _pages: unknown, lastPageNumber: number) => {
    const next = lastPageNumber + 1
    return lastPage.length === pageSize && Number.isSafeInteger(next) ? next : undefined
  }
}

interface CatalogPages {
  queryKey: readonly unknown[]
  /** Null for a list that the address doesn't name: nothing is asked then. */
  fetchPage: ((page: number, signal: AbortSignal) => Promise<AnimeResponse[]>) | null
  pageSize: number
  /** Null for a page number that the address gets wrong. */
  startPage: number | null
}

/** A list that grows page by page from its start page on; the pages before it are never asked for. */
export function infiniteCatalogQuery({ queryKey, fetchPage, pageSize, startPage }: CatalogPages) {
  return infiniteQueryOptions({
    queryKey,
    queryFn:
      fetchPage && startPage !== null
        ? ({ pageParam, signal }) => fetchPage(pageParam, signal)
        : skipToken,
    initialPageParam: startPage ?? firstCatalogPage,
    getNextPageParam: nextPageWhenFull(pageSize),
  })
}

export function useCatalogInfinite(pages: CatalogPages) {
  return useInfiniteQuery(infiniteCatalogQuery(pages))
}
