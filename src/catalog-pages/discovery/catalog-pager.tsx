/*
 * Renders the links to the previous and next pages around the range that is loaded. Both are real
 * addresses, but a plain click on the next one loads in place, which extends the range instead of
 * leaving the page.
 */
import type { MouseEvent } from 'react'
import { Link, useLocation } from 'react-router'
import { loadNextPage, type Paging } from '@/catalog/cards/anime-list-layout'
import { Button } from '@/shared/ui/controls/button'
import { discoveryPagePath, discoveryRouteFor } from '@/shared/urls/discovery-routes'

interface CatalogPagerProps {
  /** The range of pages that is shown. */
  firstPage: number
  /**
   * With pages 2 to 4 shown, the links lead to 1 and 5.
   */
  lastPage: number
  paging: Paging
  /** Whether a keyboard user is waiting for the next page. */
  onFocusRequest: (isWaiting: boolean) => void
}

/** Links to other pages, for search engines and without scripts. "Show more" loads the next page in place. */
export function CatalogPager(props: CatalogPagerProps) {
  const { firstPage, lastPage, paging, onFocusRequest } = props
  const { pathname } = useLocation()
  const route = discoveryRouteFor(pathname)
  if (!route) throw new TypeError('Pagination requires a discovery route')
  // A single page needs no navigation. From page 2 on, the link back stays even when nothing
  // follows.
  if (firstPage === 1 && !paging.hasNextPage) return null

  const loadInPlace = (event: MouseEvent) => {
    // Clicks with a modifier key or another button are left to the browser, so opening in a new
    // tab still works.
    const isPlainClick = event.button === 0 && !event.metaKey && !event.ctrlKey
    if (!isPlainClick || event.shiftKey || event.altKey) return
    // The router's link doesn't navigate once the default is prevented.
    event.preventDefault()
    // A click made with the keyboard has a detail of 0, a mouse click 1 or more. Moving focus to
    // another element later withdraws the request.
    onFocusRequest(event.detail === 0)
    loadNextPage(paging)
  }
  return (
    <nav aria-label="Страницы каталога" className="mt-10 flex flex-wrap justify-center gap-2">
      {firstPage > 1 && (
        <Button asChild variant="outline">
          <Link rel="prev" to={discoveryPagePath(route.path, firstPage - 1)}>
            Предыдущая страница
          </Link>
        </Button>
      )}
      {paging.hasNextPage && (
        <Button asChild variant="outline">
          <Link
            rel="next"
            to={discoveryPagePath(route.path, lastPage + 1)}
            aria-disabled={paging.isFetchingNextPage || undefined}
            onClick={loadInPlace}
            onBlur={({ relatedTarget }) => relatedTarget && onFocusRequest(false)}
          >
            Показать ещё
          </Link>
        </Button>
      )}
    </nav>
  )
}
