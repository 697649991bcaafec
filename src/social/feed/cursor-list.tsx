import type { ReactNode } from 'react'
import { Button } from '@/shared/ui/button'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { StableWidthLabel } from '@/shared/ui/stable-width-label'
import type { CursorPage, CursorPages } from './cursor-pages'

interface CursorListProps<Item extends { id: string }> {
  pages: CursorPages<CursorPage<Item>>
  /** Said when a page can't be loaded. Repeating begins with the first one. */
  problem: string
  /** Holds the place of the first page. */
  pending: ReactNode
  empty: ReactNode
  /** On the button for the next page. */
  more: string
  children: (item: Item) => ReactNode
}

/** An endless list in whichever state it is. */
export function CursorList<Item extends { id: string }>(props: CursorListProps<Item>) {
  const { pages, problem, pending, empty, more, children } = props
  const { query, reload, loadMore } = pages
  if (query.isError) {
    return (
      <div className="mt-4">
        <RetryAlert message={problem} onRetry={reload} />
      </div>
    )
  }
  if (!query.data) return pending
  const items = query.data.pages.flatMap((page) => page.items)
  if (items.length === 0) return empty
  return (
    <>
      {items.map(children)}
      {query.hasNextPage && (
        <div className="mt-6 flex justify-center in-[.replies]:mt-2 in-[.replies]:justify-start">
          <Button variant="outline" disabled={query.isFetching} onClick={loadMore}>
            <StableWidthLabel alternatives={['Загрузка…', more]}>
              {query.isFetchingNextPage ? 'Загрузка…' : more}
            </StableWidthLabel>
          </Button>
        </div>
      )}
    </>
  )
}
