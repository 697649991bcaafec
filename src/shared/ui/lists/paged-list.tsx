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
  /** Reloads the list from the first page: after an error, the loaded pages may be stale. */
  reset: () => void
  /** Shown while the first page loads. */
  pending: ReactNode
  empty: ReactNode
  renderItem: (item: Item) => ReactNode
  /** The label of the button that loads the next page. */
  more: string
  /** Its label while that page loads. */
  loading: string
  /** Replaces the message of the error itself. */
  errorText?: string | undefined
  /** Keeps the loaded items visible when only a refetch fails. */
  keepsStaleData?: boolean | undefined
}

const initialCount = 8

const keyOf = (row: ReactNode) => (isValidElement(row) ? row.key : null)

/** An infinite query with a button for the next page. */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { query, reset, pending, empty, renderItem, more, loading } = props
  const { data, error, hasNextPage, isFetching, isFetchingNextPage, fetchNextPage } = query
  const rows = useMemo(
    () => data?.pages.flatMap((page) => page.items).map(renderItem) ?? [],
    [data, renderItem],
  )
  // New items at the top must not push the last rendered ones out of the list.
  const lastKey = useRef<string>(null)
  const lastIndex = rows.findIndex((row) => keyOf(row) === lastKey.current)
  const renderedCount = Math.max(useIncrementalRendering(rows.length, initialCount), lastIndex + 1)
  useLayoutEffect(() => {
    lastKey.current = keyOf(rows[renderedCount - 1])
  })
  const list = useRef<HTMLUListElement>(null)
  useScrollAnchor(list, rows)
  const newRowIndex = useRef<number>(null)
  useFocusNewRow(list, newRowIndex)
  const isStale = props.keepsStaleData && query.isRefetchError && availableData(query) !== undefined
  const errorAlert = error && (
    <RetryAlert
      message={props.errorText ?? describeError(error)}
      onRetry={isStale ? () => void query.refetch() : reset}
      disabled={isFetching}
    />
  )
  if (errorAlert && !isStale) return errorAlert
  if (!data) return pending
  return (
    <>
      {errorAlert}
      {rows.length === 0 ? empty : <ul ref={list}>{rows.slice(0, renderedCount)}</ul>}
      {hasNextPage && !errorAlert && (
        <LoadingButton
          variant="outline"
          className="list-more"
          label={more}
          pendingLabel={loading}
          pending={isFetchingNextPage}
          aria-disabled={isFetching}
          onClick={({ detail }) => {
            newRowIndex.current = detail === 0 ? rows.length : null
            void fetchNextPage({ cancelRefetch: false })
          }}
          onBlur={({ relatedTarget }) => {
            if (relatedTarget) newRowIndex.current = null
          }}
        />
      )}
    </>
  )
}
