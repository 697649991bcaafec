/*
 * Shows the catalogue list of the genre named in the address, with filters for everything but the
 * genre itself. The browsing state supplies the filters and the page for the query, and the dialog
 * changes them through the same object.
 */
import { useParams } from 'react-router'
import { useGenreInfinite } from '@/catalog/api/catalog-api'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { genreIntroduction } from '@/shared/ui/anime/genre-introduction'
import { genreHeading, genreLabel, resolveGenre } from '@/shared/ui/anime/genres'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { CatalogFilterDialog } from './catalog-filter-dialog'
import { CatalogListPage } from './catalog-list-page'
import { useDiscoveryPage } from './use-discovery-page'

export function GenrePage() {
  const genre = resolveGenre(useParams()['genre'] ?? '')
  const browsing = useDiscoveryPage()
  const { filters, page, changeFilters } = browsing
  // Called even for an unknown genre, as hooks may not follow a conditional return.
  const list = useGenreInfinite(genre, catalogPageLimits.gridPageSize, filters, page)
  if (genre === null) return <NotFound />
  const label = genreLabel(genre)
  // An unknown genre is an ordinary not-found page, but a known one without a label is an error in
  // the program's own data.
  if (label === null) throw new TypeError('У категории каталога отсутствует название')
  return (
    <CatalogListPage
      title={genreHeading(label)}
      introduction={genreIntroduction(genre)}
      filterDialog={<CatalogFilterDialog hideGenres filters={filters} onChange={changeFilters} />}
      browsing={browsing}
      list={list}
    />
  )
}
