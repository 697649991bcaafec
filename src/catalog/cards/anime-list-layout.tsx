import { type ReactNode, type RefObject, useMemo, useRef } from 'react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { useFocusNewRow } from '@/shared/ui/lists/use-focus-new-row'
import { useIncrementalRendering } from '@/shared/ui/lists/use-incremental-rendering'
import { VirtualizedListItem } from '@/shared/ui/lists/virtualized-list-item'
import { SelectiveHydration } from './selective-hydration'
import { useLoadMoreSentinel } from './use-load-more-sentinel'
import { VirtualCardGrid } from './virtual-card-grid'

/** Pagination state. The result of an infinite query fits as it is. */
export interface Paging {
  hasNextPage: boolean
  isFetching: boolean
  isFetchingNextPage: boolean
  isFetchNextPageError: boolean
  error: Error | null
  fetchNextPage: (options: { cancelRefetch: boolean }) => unknown
  refetch: () => unknown
}

/** Loads the next page unless the list is already loading. */
export function loadNextPage({ hasNextPage, isFetching, fetchNextPage }: Paging): void {
  if (hasNextPage && !isFetching) void fetchNextPage({ cancelRefetch: false })
}

export interface AnimeListLayoutProps<Item extends object> {
  items: readonly Item[]
  /** Like `renderItem` it should be stable between renders, so that the cards are memoized. */
  keyOf: (item: Item) => string | number
  renderItem: (item: Item) => ReactNode
  /** The first page is loading. */
  isLoading: boolean
  skeleton?: ReactNode
  skeletonCount?: number
  /** A library is a grid without pages, which may grow to thousands of cards. */
  mode?: 'grid' | 'list' | 'library' | undefined
  emptyNode?: ReactNode
  paging?: Paging | undefined
  /** Shown when the list or its next page couldn't be loaded. */
  errorText?: string | undefined
  /** The index of the new card that a keyboard user is waiting for. */
  focusIndex?: RefObject<number | null> | undefined
}

const noPaging: Paging = {
  hasNextPage: false,
  isFetching: false,
  isFetchingNextPage: false,
  isFetchNextPageError: false,
  error: null,
  fetchNextPage: () => {},
  refetch: () => {},
}

/** The number of cards in the first render: as many as there were skeletons. */
const initialCount = 24
/** Shorter libraries aren't virtualized, so that the browser's own search finds everything. */
const virtualizationThreshold = 120

/** Titles as a grid or as rows, with infinite scroll. */
export function AnimeListLayout<Item extends object>(props: AnimeListLayoutProps<Item>) {
  const { items, keyOf, renderItem, isLoading, skeleton, skeletonCount = 20 } = props
  const { mode = 'grid', emptyNode, paging = noPaging, errorText = '' } = props
  const isVirtualized = mode === 'library' && items.length > virtualizationThreshold
  // Long libraries have their own virtualized grid. When one becomes short, all of it has to be rendered at once.
  const renderedCount = useIncrementalRendering(
    items.length,
    isVirtualized ? items.length : initialCount,
  )
  const cards = useMemo(
    () =>
      (isVirtualized ? [] : items.slice(0, renderedCount)).map((item) => {
        const key = keyOf(item)
        return mode === 'list' ? (
          <VirtualizedListItem key={key} name={key} item={item}>
            {renderItem(item)}
          </VirtualizedListItem>
        ) : (
          <li key={key} data-item={key}>
            {renderItem(item)}
          </li>
        )
      }),
    [items, isVirtualized, renderedCount, keyOf, renderItem, mode],
  )
  const sentinel = useLoadMoreSentinel({
    hasMore: paging.hasNextPage && !paging.error,
    isLoading: paging.isFetching || renderedCount < items.length,
    loadMore: () => loadNextPage(paging),
  })
  const list = useRef<HTMLUListElement>(null)
  useFocusNewRow(list, props.focusIndex)
  const listItems = isLoading ? skeletonsOf(skeleton, skeletonCount) : cards
  return (
    <>
      {!paging.isFetchNextPageError && <QueryErrorAlert query={paging} text={errorText} />}
      {listItems.length > 0 && (
        <ul ref={list} className={mode === 'list' ? undefined : 'grid-cards'} aria-busy={isLoading}>
          <SelectiveHydration>{listItems}</SelectiveHydration>
        </ul>
      )}
      {isVirtualized && <VirtualCardGrid {...props} />}
      {!isLoading && !paging.error && items.length === 0 && emptyNode}
      {paging.isFetchNextPageError ? (
        <div className="mt-8">
          <QueryErrorAlert
            query={{
              error: paging.error,
              isFetching: paging.isFetching,
              refetch: () => loadNextPage(paging),
            }}
            text={errorText}
          />
        </div>
      ) : (
        paging.isFetchingNextPage && (
          <div className="mt-8 flex justify-center">
            <Spinner />
          </div>
        )
      )}
      <div ref={sentinel} />
    </>
  )
}

function skeletonsOf(skeleton: ReactNode, count: number): ReactNode[] {
  if (!skeleton) return []
  // biome-ignore lint/suspicious/noArrayIndexKey: the skeletons are identical
  return Array.from({ length: count }, (_, index) => <li key={index}>{skeleton}</li>)
}
