/*
 * Builds the path and query string of one catalogue request, and checks the page, its size and the
 * filters first.
 */
import { normalizeCatalogFilters } from '@/shared/api/queries/normalize-catalog-filters'
import {
  type CatalogFilters,
  validateCatalogBrowseQuery,
} from '@/shared/contracts/catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'

/** The URL of a page of a catalogue list, of at most 50 titles. */
export function catalogPageUrl(
  path: string,
  page: number,
  pageSize: number,
  filters?: CatalogFilters,
): string {
  const query = { ...filters, page, per_page: pageSize }
  requireValid(query, validateCatalogBrowseQuery, 'Некорректный запрос каталога')
  const parameters = new URLSearchParams({ page: String(page), per_page: String(pageSize) })
  // A filter with two values is appended twice under the same name. When normalization gives
  // nothing, only `page` and `per_page` remain.
  for (const [name, values] of Object.entries(normalizeCatalogFilters(filters) ?? {})) {
    for (const value of values) parameters.append(name, String(value))
  }
  return `${path}?${parameters}`
}
