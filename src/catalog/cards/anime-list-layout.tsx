import { type ReactNode, useMemo, useState } from 'react'
import { useLocation } from 'react-router'
import { usePortions } from '@/shared/ui/hooks/use-portions'
import { Spinner } from '@/shared/ui/page-spinner'
import { CardItems } from './card-items'
import { useLoadMoreSentinel } from './use-load-more-sentinel'

/** How a list goes on. An infinite query fits as it is. */
export interface Paging {
  hasNextPage: boolean
  isFetching: boolean
  isFetchingNextPage: boolean
  fetchNextPage: (options: { cancelRefetch: boolean }) => unknown
}

/** Asks for the next page, and leaves alone what is loading already. */
export function loadNextPage({ hasNextPage, isFetching, fetchNextPage }: Paging): void {
  if (hasNextPage && !isFetching) void fetchNextPage({ cancelRefetch: false })
}

export interface AnimeListLayoutProps<Item> {
  items: readonly Item[]
  /** This and `renderItem` had better stay the same from render to render: then the cards are kept. */
  keyOf: (item: Item) => string | number
  renderItem: (item: Item) => ReactNode
  /** The first items are on their way; skeletons keep their places. */
  isLoading: boolean
  skeleton?: ReactNode
  skeletonCount?: number
  mode?: 'grid' | 'list' | undefined
  /** Stands in the place of a list that has turned out to be empty. */
  emptyNode?: ReactNode
  /** Absent while the list ends where it ends. */
  paging?: Paging | undefined
}

const theEnd: Paging = {
  hasNextPage: false,
  isFetching: false,
  isFetchingNextPage: false,
  fetchNextPage: () => {},
}

/** As many as fill the places that were kept for a list while it loaded. */
const beginning = 24
const firstOffer = 120
const offers = new Map<string, number>()

/** Titles as a grid of cards or as rows; it loads on by itself as its end comes near. */
export function AnimeListLayout<Item>(props: AnimeListLayoutProps<Item>) {
  const { items, keyOf, renderItem, isLoading, skeleton, skeletonCount = 20 } = props
  const { mode = 'grid', emptyNode, paging = theEnd } = props
  // A whole library can have thousands: the rest is drawn as the end of what is there comes near.
  // Who comes back finds the list as long as they left it.
  const { key } = useLocation()
  const [offered, setOffered] = useState(() => offers.get(key) ?? firstOffer)
  const offerMore = () => {
    offers.set(key, offered + firstOffer)
    setOffered(offered + firstOffer)
  }
  const drawn = usePortions(Math.min(items.length, offered), beginning)
  const holdsBack = offered < items.length
  const cards = useMemo(
    () => items.slice(0, drawn).map((item) => <li key={keyOf(item)}>{renderItem(item)}</li>),
    [items, drawn, keyOf, renderItem],
  )
  const sentinel = useLoadMoreSentinel({
    hasMore: holdsBack || paging.hasNextPage,
    isLoading: drawn < Math.min(items.length, offered) || (!holdsBack && paging.isFetching),
    loadMore: () => (holdsBack ? offerMore() : loadNextPage(paging)),
  })
  const shown = isLoading ? placesOf(skeleton, skeletonCount) : cards
  return (
    <>
      {shown.length > 0 && (
        <ul className={mode === 'grid' ? 'grid-cards' : undefined} aria-busy={isLoading}>
          <CardItems>{shown}</CardItems>
        </ul>
      )}
      {!isLoading && items.length === 0 && emptyNode}
      {paging.isFetchingNextPage && (
        <div className="mt-8 flex justify-center">
          <Spinner />
        </div>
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
