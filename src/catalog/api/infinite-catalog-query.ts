import { infiniteQueryOptions, skipToken, useInfiniteQuery } from '@tanstack/react-query'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'

export const firstCatalogPage = 1

/**
 * Another page follows only after a page that is exactly full. One that is too long comes from a faulty server, and
 * ends the list.
 */
export function nextPageWhenFull(pageSize: number) {
  return (lastPage: readonly unknown[], _pages: unknown, lastPageNumber: number) => {
    const next = lastPageNumber + 1
    return lastPage.length === pageSize && Number.isSafeInteger(next) ? next : undefined
  }
}

interface CatalogPages {
  queryKey: readonly unknown[]
  /** Null when the URL names no such list. The query is idle then. */
  fetchPage: ((page: number, signal: AbortSignal) => Promise<AnimeResponse[]>) | null
  pageSize: number
  /** Null when the URL's page number is invalid. */
  startPage: number | null
}

/** Starts at `startPage`. Earlier pages aren't loaded. */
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
