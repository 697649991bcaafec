import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import { type ReactNode, useMemo } from 'react'
import { availableData } from '../api/available-data'
import { describeError } from '../api/error-texts'
import { CommandButton } from './command-button'
import { usePortions } from './hooks/use-portions'
import { RetryAlert } from './retry-alert'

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
  problem?: string | undefined
  /** What is on screen stays there when only its renewal fails. */
  keepsOld?: boolean | undefined
}

const aboutOneScreen = 8

/** A list that is read page by page, each when it is asked for. */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { query, beginAnew, pending, empty, renderItem, more, loading } = props
  const { data, error, hasNextPage, isFetching, isFetchingNextPage, fetchNextPage } = query
  const rows = useMemo(
    () => data?.pages.flatMap((page) => page.items).map(renderItem) ?? [],
    [data, renderItem],
  )
  const drawn = usePortions(rows.length, aboutOneScreen)
  const isOld = props.keepsOld && query.isRefetchError && availableData(query) !== undefined
  const failure = error && (
    <RetryAlert
      message={props.problem ?? describeError(error)}
      onRetry={isOld ? () => void query.refetch() : beginAnew}
      disabled={isFetching}
    />
  )
  if (failure && !isOld) return failure
  if (!data) return pending
  return (
    <>
      {failure}
      {rows.length === 0 ? empty : <ul>{rows.slice(0, drawn)}</ul>}
      {hasNextPage && !failure && (
        <CommandButton
          variant="outline"
          className="list-more"
          label={more}
          pendingLabel={loading}
          pending={isFetchingNextPage}
          aria-disabled={isFetching}
          onClick={() => void fetchNextPage({ cancelRefetch: false })}
        />
      )}
    </>
  )
}
