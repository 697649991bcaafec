/*
 * Computes filter selections without changing its inputs. Toggles return a sorted array without
 * duplicates, or undefined when nothing is left, and decades are derived from the years in the
 * catalogue.
 */
import { sortedUnique } from '@/shared/api/queries/normalize-catalog-filters'

export interface CatalogDecade {
  value: number
  label: string
  years: number[]
}

export function toggleFilterValue<Value extends string | number>(
  values: readonly Value[] | undefined = [],
  value: Value,
): Value[] | undefined {
  const others = values.filter((other) => other !== value)
  // A shorter array means that the value was there and is now removed; an equal length means that
  // it has to be added.
  return sortedUnique(others.length < values.length ? others : [...values, value])
}

/** The newest decade first. */
export function groupYearsByDecade(years: readonly number[]): CatalogDecade[] {
  const decades = new Map<number, number[]>()
  for (const year of years) {
    // 2024 gives 2020, and 9 gives 0.
    const decade = Math.floor(year / 10) * 10
    const others = decades.get(decade)
    if (others) others.push(year)
    else decades.set(decade, [year])
  }
  return [...decades]
    .sort(([a], [b]) => b - a)
    .map(([value, years]) => ({ value, label: `${value}-е`, years }))
}

function isSelected(decade: CatalogDecade, years: readonly number[]): boolean {
  // Requires every known year of the decade; years outside it have no effect.
  return decade.years.every((year) => years.includes(year))
}

export function selectedDecades(
  years: readonly number[] | undefined = [],
  decades: readonly CatalogDecade[],
): number[] {
  return decades.filter((decade) => isSelected(decade, years)).map(({ value }) => value)
}

export function toggleDecade(
  years: readonly number[] | undefined = [],
  decade: CatalogDecade,
): number[] | undefined {
  // Clears a decade only when it is complete, otherwise adds all its years; duplicates from a
  // partial selection are merged.
  return sortedUnique(
    isSelected(decade, years)
      ? years.filter((year) => !decade.years.includes(year))
      : [...years, ...decade.years],
  )
}
