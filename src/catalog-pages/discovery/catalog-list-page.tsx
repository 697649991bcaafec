import { SearchX } from 'lucide-react'
import { type ReactNode, useMemo } from 'react'
import { AnimeCard, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeListItem, AnimeListItemSkeleton } from '@/catalog/cards/anime-list-item'
import { joinPages } from '@/catalog/join-pages'
import type { useCatalogInfinite } from '@/catalog/numbered-pages'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { NotFound } from '@/shared/ui/not-found'
import { StatusActions, StatusPanel } from '@/shared/ui/status-screen'
import { AnimeSurfacePage, type ListProblem } from './anime-surface-page'
import type { DiscoveryPage } from './use-discovery-page'

const { gridPageSize, listPageSize } = catalogPageLimits

const animeId = ({ id }: AnimeResponse) => id

/** How the titles stand, and how many of them make a page. */
const looks = {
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

type CatalogList = ReturnType<typeof useCatalogInfinite>

interface CatalogListPageProps {
  title: string
  introduction?: string | undefined
  navigation?: ReactNode
  filterDialog?: ReactNode
  mode?: keyof typeof looks
  browsing: DiscoveryPage
  list: CatalogList
}

/** One of the catalogue's lists that go on page by page. */
export function CatalogListPage(props: CatalogListPageProps) {
  const { browsing, list, mode = 'grid', filterDialog, ...heading } = props
  const { page, filtered, changeFilters } = browsing
  const pages = list.data?.pages
  const items = useMemo(() => joinPages(pages ?? [], animeId), [pages])
  if (page === null || (page > 1 && list.isSuccess && items.length === 0)) return <NotFound />

  return (
    <AnimeSurfacePage
      {...heading}
      rightNode={filterDialog}
      problem={problemOf(list)}
      pagination={
        filtered ? null : { firstPage: page, lastPage: list.data?.pageParams.at(-1) ?? page }
      }
      list={{
        ...looks[mode],
        mode,
        items,
        keyOf: animeId,
        isLoading: list.isLoading,
        emptyNode: <EmptyList onReset={filtered ? () => changeFilters({}) : undefined} />,
        paging: list,
      }}
    />
  )
}

function problemOf(list: CatalogList): ListProblem | null {
  if (!list.isError) return null
  if (list.isFetchNextPageError) {
    return {
      message: 'Не удалось загрузить следующую страницу',
      retry: () => void list.fetchNextPage({ cancelRefetch: false }),
      atTheEnd: true,
    }
  }
  return {
    message: 'Не удалось загрузить аниме',
    retry: () => void list.refetch(),
    atTheEnd: false,
  }
}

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
