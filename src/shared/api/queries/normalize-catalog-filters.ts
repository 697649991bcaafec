/*
 * Brings catalogue filters into one canonical form that a query key can hold. The filters are
 * validated first, then each list is sorted and stripped of duplicates, and filters without values
 * are left out.
 */
import { type CatalogFilters, validateCatalogFilters } from '@/shared/contracts/catalog.contract'
import { requireValid } from '@/shared/contracts/require-valid'

type Filter = keyof CatalogFilters

/** Sorted, without duplicates and without empty arrays, so that equal filters share a query key. */
export type NormalizedCatalogFilters = { [Name in Filter]?: NonNullable<CatalogFilters[Name]> }

/** Undefined instead of an empty array. */
export function sortedUnique<Value extends string | number>(
  values: readonly Value[] | null | undefined,
): Value[] | undefined {
  // `new Set` of null or undefined is empty, so a missing list ends as undefined. The comparator
  // needn't handle equal values, since the set has none.
  const sorted = [...new Set(values)].sort((a, b) => (a < b ? -1 : 1))
  return sorted.length > 0 ? sorted : undefined
}

export function normalizeCatalogFilters(
  filters: CatalogFilters | undefined,
): NormalizedCatalogFilters | undefined {
  if (filters === undefined) return undefined
  const valid = requireValid(filters, validateCatalogFilters, 'Некорректные фильтры каталога')
  const genres = sortedUnique(valid.genres)
  const format = sortedUnique(valid.format)
  const status = sortedUnique(valid.status)
  const season = sortedUnique(valid.season)
  const seasonYear = sortedUnique(valid.season_year)
  // Spreading undefined adds no property.
  const normalized = {
    ...(genres && { genres }),
    ...(format && { format }),
    ...(status && { status }),
    ...(season && { season }),
    ...(seasonYear && { season_year: seasonYear }),
  }
  // `{ genres: null }` gives undefined, the same as no filters.
  return Object.keys(normalized).length > 0 ? normalized : undefined
}
