/*
 * Shows the trending list of the catalogue: one browsing state from the discovery hook drives the
 * filter dialog, the infinite query and the shared list page, which gets no introduction here.
 */
import { useTrendingInfinite } from '@/catalog/api/catalog-api'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { CatalogFilterDialog } from './catalog-filter-dialog'
import { CatalogListPage } from './catalog-list-page'
import { useDiscoveryPage } from './use-discovery-page'

export function TrendingPage() {
  const browsing = useDiscoveryPage()
  const { filters, page, changeFilters } = browsing
  return (
    <CatalogListPage
      title="В тренде"
      filterDialog={<CatalogFilterDialog filters={filters} onChange={changeFilters} />}
      browsing={browsing}
      list={useTrendingInfinite(catalogPageLimits.gridPageSize, filters, page)}
    />
  )
}
