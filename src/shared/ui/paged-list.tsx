import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { describeError } from '../api/error-texts'
import { Button } from './button'
import { RetryAlert } from './retry-alert'
import { StableWidthLabel } from './stable-width-label'

interface PagedListProps<Item> {
  query: UseInfiniteQueryResult<InfiniteData<{ items: Item[] }>>
  /** After a failure nobody knows what the pages read so far are worth. */
  beginAnew: () => void
  /** Holds the place of the first page. */
  pending: ReactNode
  empty: ReactNode
  renderItem: (item: Item) => ReactNode
  /** The button for the next page. */
  more: string
  /** What it says while that page loads. */
  loading?: string | undefined
  /** What to say of a failure, where its own text wouldn't tell enough. */
  problem?: string | undefined
}

/** A list that is read page by page, each when it is asked for. */
export function PagedList<Item>(props: PagedListProps<Item>) {
  const { query, beginAnew, pending, empty, renderItem, more, loading = more } = props
  const { data, error, hasNextPage, isFetching, isFetchingNextPage, fetchNextPage } = query
  if (error) {
    const message = props.problem ?? describeError(error)
    return <RetryAlert message={message} onRetry={beginAnew} disabled={isFetching} />
  }
  if (!data) return pending
  const items = data.pages.flatMap((page) => page.items)
  return (
    <>
      {items.length > 0 ? <ul>{items.map(renderItem)}</ul> : empty}
      {hasNextPage && (
        <Button
          variant="outline"
          className="mt-4 w-full"
          disabled={isFetching}
          onClick={() => void fetchNextPage({ cancelRefetch: false })}
        >
          <StableWidthLabel alternatives={[...new Set([more, loading])]}>
            {isFetchingNextPage ? loading : more}
          </StableWidthLabel>
        </Button>
      )}
    </>
  )
}
