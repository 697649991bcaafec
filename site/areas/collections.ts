/*
 * Serves theme counts, year counts and the titles of a single theme, year or season. Each handler
 * takes the titles from the catalogue afresh and leaves the counting, selecting and ordering to
 * shared functions.
 */
import { validateAnimeSummaryList } from '@/shared/contracts/anime.contract'
import { validateCatalogBrowseQuery } from '@/shared/contracts/catalog.contract'
import {
  validateAnimeThemeCounts,
  validateCatalogYears,
} from '@/shared/contracts/collections.contract'
import { type Area, Refusal } from '../api'
import { browse, orders, readBrowseQuery } from '../browse'
import { catalogue } from '../catalogue'
import { themeCounts, titlesOfCollection, yearCounts } from '../collections'

export const area: Area = (api) => {
  api.on('get', '/anime/themes', { reply: validateAnimeThemeCounts }, ({ world }) =>
    themeCounts(catalogue(world).all()),
  )
  api.on('get', '/anime/years', { reply: validateCatalogYears }, ({ world }) =>
    yearCounts(catalogue(world).all()),
  )

  const browsing = {
    query: validateCatalogBrowseQuery,
    readQuery: readBrowseQuery,
    reply: validateAnimeSummaryList,
  }
  for (const path of ['/themes/:theme', '/years/:year', '/years/:year/:season']) {
    api.on('get', `/anime${path}`, browsing, ({ world, params, query }) => {
      // Fills the request's parameters into the pattern to get the collection's own path:
      // `/years/:year` with year 2020 becomes `/years/2020`.
      const collection = path.replaceAll(/:(\w+)/g, (_, name: string) => params[name] ?? '')
      const titles = titlesOfCollection(catalogue(world).all(), collection)
      // Checked before `browse` applies the query, so filters that match nothing do not cause this
      // 404.
      if (titles.length === 0) throw new Refusal(404, 'NOT_FOUND')
      return browse(titles, orders.popularity(), query)
    })
  }
}
