import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import { isValidElement, type ReactNode, useLayoutEffect, useMemo, useRef } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { LoadingButton } from '../controls/loading-button'
import { RetryAlert } from '../feedback/retry-alert'
import { useFocusNewRow } from './use-focus-new-row'
import { useIncrementalRendering } from './use-incremental-rendering'
import { useScrollAnchor } from './use-scroll-anchor'

interface PagedListProps<Item> {
  query: UseInfiniteQueryResult<InfiniteData<{ items: readonly Item[] }>>
  /** Reads the list from its first page again: after a failure, the pages read so far may be out of date. */
  beginAnew: () => void
  /** Holds the place of the first page. */
  pending: ReactNode
  empty: ReactNode
  renderItem: (item: Item) => ReactNode
  /** The button for the next page. */
  more: string
  /** What it says while that page loads. */
  loading: string
  /** What to say of a failure, where its own text wouldn't tell enough. */
  errorText?: string | undefined
  /** What is on screen stays there when only its renewal fails. */
  keepsStaleData?: boolean | undefined
}

const aboutOneScreen = 8

const keyOf = (row: ReactNode) => (isValidElement(row) ? row.key : null)

/** A list that is read page by page, each when it is asked for. */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { query, beginAnew, pending, empty, renderItem, more, loading } = props
  const { data, error, hasNextPage, isFetching, isFetchingNextPage, fetchNextPage } = query
  const rows = useMemo(
    () => data?.pages.flatMap((page) => page.items).map(renderItem) ?? [],
    [data, renderItem],
  )
  // What was on screen stays there when others come above it.
  const lastDrawn = useRef<string>(null)
  const place = rows.findIndex((row) => keyOf(row) === lastDrawn.current)
  const drawn = Math.max(useIncrementalRendering(rows.length, aboutOneScreen), place + 1)
  useLayoutEffect(() => {
    lastDrawn.current = keyOf(rows[drawn - 1])
  })
  const list = useRef<HTMLUListElement>(null)
  useScrollAnchor(list, rows)
  const awaited = useRef<number>(null)
  useFocusNewRow(list, awaited)
  const isOld = props.keepsStaleData && query.isRefetchError && availableData(query) !== undefined
  const failure = error && (
    <RetryAlert
      message={props.errorText ?? describeError(error)}
      onRetry={isOld ? () => void query.refetch() : beginAnew}
      disabled={isFetching}
    />
  )
  if (failure && !isOld) return failure
  if (!data) return pending
  return (
    <>
      {failure}
      {rows.length === 0 ? empty : <ul ref={list}>{rows.slice(0, drawn)}</ul>}
      {hasNextPage && !failure && (
        <LoadingButton
          variant="outline"
          className="list-more"
          label={more}
          pendingLabel={loading}
          pending={isFetchingNextPage}
          aria-disabled={isFetching}
          onClick={({ detail }) => {
            awaited.current = detail === 0 ? rows.length : null
            void fetchNextPage({ cancelRefetch: false })
          }}
          onBlur={({ relatedTarget }) => {
            if (relatedTarget) awaited.current = null
          }}
        />
      )}
    </>
  )
}
