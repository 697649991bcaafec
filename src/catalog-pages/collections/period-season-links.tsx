/*
 * Builds the links between a year, its seasons and the index of years. The seasons come from the
 * same query as the index of years.
 */
import { useCatalogYears } from '@/catalog/api/collections-api'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { periodPath, requireCatalogSeason } from '@/shared/urls/catalog-paths'
import { CollectionLinks } from './collection-links'

interface PeriodSeasonLinksProps {
  year: number
  /**
   * Null on the page of a whole year, which then marks the first link as current.
   */
  season: string | null
}

/** Only the seasons that have titles. */
export function PeriodSeasonLinks({ year, season }: PeriodSeasonLinksProps) {
  const years = useCatalogYears()
  // While the years load, after a failure or for an unknown year this is empty, so the links to
  // the whole year and to all years are still shown.
  const seasons = years.data?.find((known) => known.year === year)?.seasons ?? []
  const links = [
    { target: periodPath(year, null), label: `Весь ${year} год`, current: season === null },
    ...seasons.map(({ season: value }) => ({
      target: periodPath(year, value),
      label: requireCatalogSeason(value).label,
      current: value === season,
    })),
    { target: '/years', label: 'Все годы' },
  ]
  return (
    <>
      <CollectionLinks label="Сезоны года" links={links} />
      <QueryErrorAlert query={years} text="Не удалось загрузить сезоны года" />
    </>
  )
}
