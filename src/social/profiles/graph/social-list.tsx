/*
 * Runs a social list query and draws its state: an alert with retry, a spinner, an empty text, or
 * the rows with a button for the next page. The checks go in that order, and the rows are reached
 * once data is present. What a row looks like is left to the caller, so the same component serves
 * users and follow requests.
 */
import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { describeError } from '@/shared/api/error-texts'
import { Button } from '@/shared/ui/button'
import { Spinner } from '@/shared/ui/page-spinner'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { StableWidthLabel } from '@/shared/ui/stable-width-label'
import type { socialListQuery } from './social-graph-queries'

interface SocialListProps<Item> {
  list: ReturnType<typeof socialListQuery<Item>>
  /** Stands in the place of a list without anybody. */
  empty: string
  /**
   * Must return an element with a key that is unique across the whole list, because the rows of
   * all pages end up in a single array.
   */
  renderRow: (item: Item) => ReactNode
}

export function SocialList<Item>({ list, empty, renderRow }: SocialListProps<Item>) {
  const queryClient = useQueryClient()
  const { data, error, hasNextPage, isFetchingNextPage, fetchNextPage } = useInfiniteQuery(list)
  if (error) {
    // Resetting drops the error and the loaded pages together and fetches again from the initial
    // offset. The exact match keeps other lists in the cache untouched.
    const beginAnew = () => queryClient.resetQueries({ queryKey: list.queryKey, exact: true })
    return <RetryAlert message={describeError(error)} onRetry={() => void beginAnew()} />
  }
  if (!data) {
    return (
      <div className="grid justify-items-center py-10">
        <Spinner label="Загрузка списка" />
      </div>
    )
  }
  // The server's total decides, not the number of rows. The first page is enough, since it is
  // present whenever anything has loaded.
  if (data.pages[0]?.total === 0) {
    return <p className="py-10 text-center text-muted-foreground">{empty}</p>
  }
  // Pages are flattened into one list, so page borders do not show. The button is disabled during
  // a fetch, and its label is given both texts so that its width need not change with the wording.
  return (
    <>
      <ul>{data.pages.flatMap(({ items }) => items.map(renderRow))}</ul>
      {hasNextPage && (
        <Button
          variant="outline"
          className="mt-4 w-full"
          disabled={isFetchingNextPage}
          onClick={() => void fetchNextPage()}
        >
          <StableWidthLabel alternatives={['Показать ещё', 'Загрузка...']}>
            {isFetchingNextPage ? 'Загрузка...' : 'Показать ещё'}
          </StableWidthLabel>
        </Button>
      )}
    </>
  )
}
