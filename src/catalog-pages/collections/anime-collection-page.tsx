/*
 * Shows the catalogue list of one collection, either a theme or a year with an optional season.
 * The address alone decides which: it is parsed into a collection, whose path selects the data,
 * whose texts give the heading and whose kind selects the links above the list.
 */
import { useLocation } from 'react-router'
import { useCollectionInfinite } from '@/catalog/api/collections-api'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { catalogPageLimits } from '@/shared/contracts/tables/catalog'
import { themeIntroductions } from '@/shared/contracts/tables/catalog-introductions'
import { collectionPageTexts } from '@/shared/seo/collection-texts'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { parseCollectionRoute } from '@/shared/urls/catalog-paths'
import { CatalogListPage } from '../discovery/catalog-list-page'
import { useDiscoveryPage } from '../discovery/use-discovery-page'
import { CollectionLinks } from './collection-links'
import { PeriodSeasonLinks } from './period-season-links'

const allThemes = [{ target: '/themes', label: 'Все темы' }]

export function AnimeCollectionPage() {
  const collection = parseCollectionRoute(useLocation().pathname)
  const browsing = useDiscoveryPage()
  // Null for an address that is no collection. The hooks still have to run in the same order on
  // every render, so the not-found return comes after them.
  const path = collection?.path ?? null
  const list = useCollectionInfinite(path, catalogPageLimits.gridPageSize, browsing.page)
  // Only a not-found error replaces the page; other errors go on to the list page with the query.
  if (!collection || isNotFoundError(list.error)) return <NotFound />
  const { heading, description } = collectionPageTexts(collection, themeIntroductions)
  return (
    <CatalogListPage
      title={heading}
      introduction={description}
      navigation={
        collection.kind === 'theme' ? (
          <CollectionLinks label="Темы" links={allThemes} />
        ) : (
          <PeriodSeasonLinks year={collection.year} season={collection.season?.value ?? null} />
        )
      }
      browsing={browsing}
      list={list}
    />
  )
}
