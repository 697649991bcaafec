/*
 * Shows the top list of the catalogue. The discovery hook yields the filters and the starting page
 * for the infinite query, and the list page gets the same browsing state, so dialog and list stay
 * on one set of filters.
 */
import { useTopInfinite } from '@/catalog/api/catalog-api'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { pageSeoTexts } from '@/shared/seo/page-metadata'
import { CatalogFilterDialog } from './catalog-filter-dialog'
import { CatalogListPage } from './catalog-list-page'
import { useDiscoveryPage } from './use-discovery-page'

export function TopPage() {
  const browsing = useDiscoveryPage()
  const { filters, page, changeFilters } = browsing
  return (
    <CatalogListPage
      title="Топ аниме"
      introduction={pageSeoTexts['/top'].description}
      filterDialog={<CatalogFilterDialog filters={filters} onChange={changeFilters} />}
      browsing={browsing}
      list={useTopInfinite(catalogPageLimits.gridPageSize, filters, page)}
    />
  )
}
