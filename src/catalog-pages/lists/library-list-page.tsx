/*
 * Shows one list of the viewer's library as a page of cards, chosen by the tab parameter of the
 * URL. An unknown tab gives the not-found page; otherwise the tab picks the page's texts and its
 * first filter. The whole library comes from one query and is split by status here, so a change of
 * filter regroups the loaded entries and asks for nothing new.
 */
import { Library } from 'lucide-react'
import { useMemo } from 'react'
import { useSearchParams } from 'react-router'
import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeCollectionCard } from '@/catalog/cards/anime-collection-card'
import { AnimeListLayout } from '@/catalog/cards/anime-list-layout'
import { useMyAnimeList } from '@/catalog/library/library-api'
import { ListStatusTabs } from '@/catalog/library/list-status-tabs'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { AuthGuard } from '@/shared/session/auth-guard'
import {
  type CollectionStatusFilter,
  groupByCollectionStatus,
} from '@/shared/ui/anime/list-statuses'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { mainListTabConfig, parseMainListTab } from './library-tabs'
import { ListPageHeader } from './list-page-header'

export function MainListPage() {
  const [parameters] = useSearchParams()
  // A missing parameter gives 'all', so null here means a value that is not a known filter.
  const tab = parseMainListTab(parameters.get('tab'))
  if (!tab) return <NotFound />
  const { title, description } = mainListTabConfig[tab]
  // Keyed by tab, so moving between lists mounts the component again and its filter is set up anew
  // rather than kept from the previous tab. The guard gets this one element both as content and as
  // fallback.
  const list = <MainList key={tab} tab={tab} />
  return (
    <AuthGuard title={title} description={description} fallback={list}>
      {list}
    </AuthGuard>
  )
}

function MainList({ tab }: { tab: CollectionStatusFilter }) {
  const { title, description, icon: TabIcon, iconClassName } = mainListTabConfig[tab]
  // Starts as the tab itself. The status tabs that change it are rendered only for 'all', so a
  // page such as ?tab=watched offers no control for it.
  const [filter, setFilter] = useHistoryState('status', tab)
  const library = useMyAnimeList()
  // Has no value until there is data, which tells a library that hasn't loaded from an empty one.
  // The empty panel depends on this: an empty array is truthy and shows it, a missing one doesn't.
  const entries = availableData(library)
  // The fallback array is made inside the memo, so the layout gets the same items until the
  // entries or the filter change.
  const shown = useMemo(() => groupByCollectionStatus(entries ?? [])[filter], [entries, filter])
  return (
    <PageContainer>
      <ListPageHeader back={{ to: '/my-list', label: 'Назад к спискам' }} addPath="/swipe">
        <h1 className="type-page flex items-center gap-3">
          <TabIcon className={`icon ${iconClassName}`} />
          {title}
        </h1>
        <p className="mt-2 text-muted-foreground">{description}</p>
      </ListPageHeader>
      <div className="mb-4 empty:hidden">
        <QueryErrorAlert query={library} text={describeError} />
      </div>
      {tab === 'all' && <ListStatusTabs activeKey={filter} onChange={setFilter} />}
      <h2 className="sr-only">Список аниме</h2>
      <AnimeListLayout
        items={shown}
        keyOf={idOf}
        renderItem={cardOf}
        mode="library"
        isLoading={library.isPending}
        skeleton={<AnimeCardSkeleton />}
        skeletonCount={12}
        emptyNode={
          entries && (
            <StatusPanel
              icon={Library}
              headingLevel="h2"
              role="status"
              title="В этом списке пока ничего нет"
              description="Добавьте аниме через кнопку пополнить список."
            />
          )
        }
      />
    </PageContainer>
  )
}

/**
 * These two constants need nothing from the component, so they keep one identity across renders.
 * They can stand below MainList because it reads them when it renders, after the module has been
 * evaluated.
 */
const idOf = ({ anilist_id: id }: AnimeListEntryResponse) => id
/**
 * Unlike the cards of a custom list, these pass on the entry's reaction and carry no remove
 * button.
 */
const cardOf = (entry: AnimeListEntryResponse) => (
  <AnimeCollectionCard entry={entry} reactionValue={entry.reaction} />
)
