import { useLocation, useNavigate } from 'react-router'
import { normalizeCatalogFilters } from '@/shared/api/queries/normalize-catalog-filters'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { parseDiscoveryPage } from '@/shared/urls/discovery-routes'

export interface DiscoveryPage {
  /** The page from which the list is read; null when the address names none properly. */
  page: number | null
  filters: CatalogFilters
  changeFilters: (filters: CatalogFilters) => void
  filtered: boolean
}

const noFilters: CatalogFilters = {}

/** Where a list begins, by its address, and what it leaves out. */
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
