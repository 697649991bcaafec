import { type ReactNode, type RefObject, useMemo, useRef } from 'react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { useFocusNewRow } from '@/shared/ui/lists/use-focus-new-row'
import { useIncrementalRendering } from '@/shared/ui/lists/use-incremental-rendering'
import { VirtualizedListItem } from '@/shared/ui/lists/virtualized-list-item'
import { SelectiveHydration } from './selective-hydration'
import { useLoadMoreSentinel } from './use-load-more-sentinel'
import { VirtualCardGrid } from './virtual-card-grid'

/** How a list goes on. An infinite query fits as it is. */
export interface Paging {
  hasNextPage: boolean
  isFetching: boolean
  isFetchingNextPage: boolean
  isFetchNextPageError: boolean
  error: Error | null
  fetchNextPage: (options: { cancelRefetch: boolean }) => unknown
  refetch: () => unknown
}

/** Asks for the next page, and leaves alone what is loading already. */
export function loadNextPage({ hasNextPage, isFetching, fetchNextPage }: Paging): void {
  if (hasNextPage && !isFetching) void fetchNextPage({ cancelRefetch: false })
}

export interface AnimeListLayoutProps<Item extends object> {
  items: readonly Item[]
  /** This and `renderItem` had better stay the same from render to render: then the cards are kept. */
  keyOf: (item: Item) => string | number
  renderItem: (item: Item) => ReactNode
  /** The first items are on their way; skeletons keep their places. */
  isLoading: boolean
  skeleton?: ReactNode
  skeletonCount?: number
  /** Cards or rows. A library is a grid that comes whole, and in years it grows to thousands. */
  mode?: 'grid' | 'list' | 'library' | undefined
  /** Stands in the place of a list that has turned out to be empty. */
  emptyNode?: ReactNode
  /** Absent for a list that ends where it ends. */
  paging?: Paging | undefined
  /** What to say of `paging` when the list, or its next page, couldn't be read. */
  problem?: string | undefined
  /** Which item somebody who uses keys has asked for. */
  focusIndex?: RefObject<number | null> | undefined
}

const theEnd: Paging = {
  hasNextPage: false,
  isFetching: false,
  isFetchingNextPage: false,
  isFetchNextPageError: false,
  error: null,
  fetchNextPage: () => {},
  refetch: () => {},
}

/** As many as fill the places that were kept for a list while it loaded. */
const beginning = 24
/** Up to this length a library is drawn whole, and the browser's own search finds everything in it. */
const shortLibrary = 120

/** Titles as a grid of cards or as rows; it loads on by itself as its end comes near. */
export function AnimeListLayout<Item extends object>(props: AnimeListLayoutProps<Item>) {
  const { items, keyOf, renderItem, isLoading, skeleton, skeletonCount = 20 } = props
  const { mode = 'grid', emptyNode, paging = theEnd, problem = '' } = props
  const isLong = mode === 'library' && items.length > shortLibrary
  // A long one is drawn by its own grid. If it gets short, everything has to be here at once.
  const drawn = useIncrementalRendering(items.length, isLong ? items.length : beginning)
  const cards = useMemo(
    () =>
      (isLong ? [] : items.slice(0, drawn)).map((item) => {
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
    [items, isLong, drawn, keyOf, renderItem, mode],
  )
  const sentinel = useLoadMoreSentinel({
    hasMore: paging.hasNextPage && !paging.error,
    isLoading: paging.isFetching || drawn < items.length,
    loadMore: () => loadNextPage(paging),
  })
  const list = useRef<HTMLUListElement>(null)
  useFocusNewRow(list, props.focusIndex)
  const shown = isLoading ? placesOf(skeleton, skeletonCount) : cards
  return (
    <>
      {!paging.isFetchNextPageError && <QueryErrorAlert query={paging} text={problem} />}
      {shown.length > 0 && (
        <ul ref={list} className={mode === 'list' ? undefined : 'grid-cards'} aria-busy={isLoading}>
          <SelectiveHydration>{shown}</SelectiveHydration>
        </ul>
      )}
      {isLong && <VirtualCardGrid {...props} />}
      {!isLoading && !paging.error && items.length === 0 && emptyNode}
      {paging.isFetchNextPageError ? (
        <div className="mt-8">
          <QueryErrorAlert
            query={{
              error: paging.error,
              isFetching: paging.isFetching,
              refetch: () => loadNextPage(paging),
            }}
            text={problem}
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

function placesOf(skeleton: ReactNode, count: number): ReactNode[] {
  if (!skeleton) return []
  // biome-ignore lint/suspicious/noArrayIndexKey: places differ in nothing else
  return Array.from({ length: count }, (_, place) => <li key={place}>{skeleton}</li>)
}
