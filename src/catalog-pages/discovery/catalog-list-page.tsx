/*
 * Lays out a paginated list of anime for the pages that supply a query and the browsing state. The
 * pages loaded so far are joined into one array, which the layout draws as a grid or a list, and
 * the pager below asks for more. A ref shared by the layout and the pager carries the position
 * that a keyboard user waits for.
 */
import { SearchX } from 'lucide-react'
import { type ReactNode, useMemo, useRef } from 'react'
import type { useCatalogInfinite } from '@/catalog/api/infinite-catalog-query'
import { joinPages } from '@/catalog/api/join-pages'
import { AnimeCard, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeListItem, AnimeListItemSkeleton } from '@/catalog/cards/anime-list-item'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { StatusActions, StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { CatalogPager } from './catalog-pager'
import type { DiscoveryPage } from './use-discovery-page'

/**
 * The skeleton counts below equal the page sizes, so the placeholders take up about as much room
 * as a full page.
 */
const { gridPageSize, listPageSize } = catalogPageLimits

/**
 * Kept outside the component so that its identity is stable; it serves both for joining the pages
 * and for the list keys.
 */
const animeId = ({ id }: AnimeResponse) => id

/** The layouts, with the page size of each. */
const layouts = {
  grid: {
    skeletonCount: gridPageSize,
    renderItem: (anime: AnimeResponse) => <AnimeCard anime={anime} />,
    skeleton: <AnimeCardSkeleton />,
  },
  list: {
    skeletonCount: listPageSize,
    renderItem: (anime: AnimeResponse) => <AnimeListItem anime={anime} />,
    skeleton: <AnimeListItemSkeleton />,
  },
}

/**
 * Taken from the catalogue hook, so the queries of genres and collections must return a compatible
 * result.
 */
type CatalogList = ReturnType<typeof useCatalogInfinite>

interface CatalogListPageProps {
  title: string
  introduction?: string | undefined
  navigation?: ReactNode
  filterDialog?: ReactNode
  /**
   * Picks the layout and its skeletons; the grid is the default. The page size of the caller's
   * query has to suit it, as it isn't set here.
   */
  mode?: keyof typeof layouts
  browsing: DiscoveryPage
  list: CatalogList
}

/** A paginated catalogue list with its heading, links and filters. */
export function CatalogListPage(props: CatalogListPageProps) {
  const { title, introduction, navigation, filterDialog, mode = 'grid', browsing, list } = props
  const { page, filtered, changeFilters } = browsing
  const pages = list.data?.pages
  // The same array is kept until the pages change, so other renders don't join them again.
  const items = useMemo(() => joinPages(pages ?? [], animeId), [pages])
  // A ref and not state: setting it must not cause a render, and the layout gets the same object
  // each time.
  const focusIndex = useRef<number>(null)
  // A null page is not a valid one. A later page that loads without titles lies past the end and
  // is also not found, but an empty first page is a real state with its own message. A failed
  // request doesn't count as empty, since success is required. This return has to stay below the
  // hooks.
  if (page === null || (page > 1 && list.isSuccess && items.length === 0)) return <NotFound />

  return (
    <PageContainer className={mode === 'list' ? 'max-w-280' : undefined}>
      <div className="page-top">
        <SectionHeader
          headingLevel="h1"
          title={title}
          description={introduction}
          rightNode={filterDialog}
        />
      </div>
      {navigation}
      <h2 className="sr-only">Список аниме</h2>
      <AnimeListLayout
        {...layouts[mode]}
        mode={mode}
        items={items}
        keyOf={animeId}
        isLoading={list.isLoading}
        emptyNode={<EmptyList onReset={filtered ? () => changeFilters({}) : undefined} />}
        paging={list}
        errorText={
          list.isFetchNextPageError
            ? 'Не удалось загрузить следующую страницу'
            : 'Не удалось загрузить аниме'
        }
        focusIndex={focusIndex}
      />
      {!filtered && list.isSuccess && (
        <CatalogPager
          firstPage={page}
          lastPage={list.data.pageParams.at(-1) ?? page}
          paging={list}
          onFocusRequest={(isWaiting) => {
            // The current length is the index of the first title still to come: with 20 titles
            // shown, the next page starts at index 20. Null cancels the wait.
            focusIndex.current = isWaiting ? items.length : null
          }}
        />
      )}
    </PageContainer>
  )
}

/**
 * Without a reset action no filter is active, so the catalogue itself has nothing to show.
 * Otherwise the filters are the cause, and the panel offers to clear them.
 */
function EmptyList({ onReset }: { onReset: (() => void) | undefined }) {
  if (!onReset) {
    return <p className="text-muted-foreground">Аниме появятся здесь после обновления каталога.</p>
  }
  return (
    <StatusPanel
      icon={SearchX}
      role="status"
      headingLevel="h2"
      title="Ничего не нашлось"
      description="Таких аниме в каталоге нет. Уберите часть фильтров или сбросьте их."
      className="mx-auto py-16"
      actions={
        <StatusActions primary={{ kind: 'button', label: 'Сбросить фильтры', onClick: onReset }} />
      }
    />
  )
}
