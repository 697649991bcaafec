import { useLocation, useNavigate } from 'react-router'
import { normalizeCatalogFilters } from '@/shared/api/queries/normalize-catalog-filters'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { parseDiscoveryPage } from '@/shared/urls/discovery-routes'

export interface DiscoveryPage {
  /** The first page to load, from the URL; null if it is invalid. */
  page: number | null
  filters: CatalogFilters
  changeFilters: (filters: CatalogFilters) => void
  filtered: boolean
}

const noFilters: CatalogFilters = {}

/** The page number from the URL, and the filters from the history entry. */
export function useDiscoveryPage(): DiscoveryPage {
  const { search } = useLocation()
  const navigate = useNavigate()
  const [filters, setFilters] = useHistoryState('filters', noFilters)

  return {
    page: parseDiscoveryPage(search),
    filters,
    changeFilters(next) {
      const parameters = new URLSearchParams(search)
      parameters.delete('page')
      navigate({ search: parameters.toString() }, { replace: true })
      setFilters(next)
    },
    filtered: normalizeCatalogFilters(filters) !== undefined,
  }
}
