import { useLocation, useNavigate } from 'react-router'
import { normalizeCatalogFilters } from '@/shared/api/catalog-filters'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import { parseDiscoveryPage } from '@/shared/places/discovery-routes'

export interface DiscoveryPage {
  /** The page from which the list is read; null when the address names none properly. */
  page: number | null
  filters: CatalogFilters
  changeFilters: (filters: CatalogFilters) => void
  filtered: boolean
}

/** What an entry of the browser's history keeps of its list. */
interface ListState {
  catalogFilters: CatalogFilters
  /** When the document was loaded that set them. */
  documentTime: number
}

const documentTime = performance.timeOrigin
const noFilters: CatalogFilters = {}

/** The browser keeps an entry's state when the page is loaded anew, but the server's page has no filters. */
function filtersIn(state: ListState | null): CatalogFilters {
  return state?.documentTime === documentTime ? state.catalogFilters : noFilters
}

/**
 * Where a list begins, by its address, and what it leaves out. The filters belong to the visit: another list
 * begins without them, and the way back finds them again.
 */
export function useDiscoveryPage(): DiscoveryPage {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const filters = filtersIn(state as ListState | null)

  function changeFilters(catalogFilters: CatalogFilters): void {
    const parameters = new URLSearchParams(search)
    parameters.delete('page')
    const changed: ListState = { catalogFilters, documentTime }
    navigate({ search: parameters.toString(), hash }, { replace: true, state: changed })
  }

  return {
    page: parseDiscoveryPage(search),
    filters,
    changeFilters,
    filtered: normalizeCatalogFilters(filters) !== undefined,
  }
}
