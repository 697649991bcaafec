import { useEffect, useState } from 'react'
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

/** The filters of the pages that have been left, for whoever comes back to one of them. */
const leftFilters = new Map<string, CatalogFilters>()

/**
 * Where a list begins, by its address, and what it leaves out, for as long as its page is open. A new visit
 * starts without filters.
 */
export function useDiscoveryPage(): DiscoveryPage {
  const { search, hash, key } = useLocation()
  const navigate = useNavigate()
  const [filters, setFilters] = useState<CatalogFilters>(() => leftFilters.get(key) ?? {})
  useEffect(() => {
    leftFilters.set(key, filters)
  }, [key, filters])

  // Both changes reach the page in one render. Else the old page number would be asked for with the new filters.
  const changeFilters = (changed: CatalogFilters) => {
    setFilters(changed)
    const parameters = new URLSearchParams(search)
    if (!parameters.has('page')) return
    parameters.delete('page')
    navigate({ search: parameters.toString(), hash }, { replace: true })
  }

  return {
    page: parseDiscoveryPage(search),
    filters,
    changeFilters,
    filtered: normalizeCatalogFilters(filters) !== undefined,
  }
}
