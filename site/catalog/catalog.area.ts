/*
 * Serves the catalog that viewers see: lists, search, the episode schedule, counts,
 * recommendations and single titles. Handlers receive queries and bodies that have passed their
 * contracts, take titles from `catalog(world)`, and let the imported functions select and order
 * them. Most then strip the titles down to their summaries. Nothing is kept between requests:
 * asking the catalog again is what brings released episodes up to date.
 */
import { validateAnimeSummaryList } from '@/shared/contracts/anime.contract'
import { validateAnimeDetail } from '@/shared/contracts/anime-detail.contract'
import {
  validateAnimeIdsRequest,
  validateAnimeSearchQuery,
  validateCatalogBrowseQuery,
  validateCatalogFilterOptions,
  validateNewEpisodesRequest,
  validateRandomAnimeQuery,
  validateRecommendationFeedRequest,
} from '@/shared/contracts/catalog.contract'
import {
  validateAnimeThemeCounts,
  validateCatalogYears,
  validateSimilarAnime,
} from '@/shared/contracts/collections.contract'
import { validateAnimeExplore, validateRandomAnime } from '@/shared/contracts/discovery.contract'
import { validateNewEpisodes } from '@/shared/contracts/new-episodes.contract'
import { episodeScheduleLimits } from '@/shared/contracts/tables/catalog'
import { ApiError, type Area, withNumbers } from '../api'
import { apiPrefix } from '../api-prefix'
import { catalog } from './catalog'
import { episodesBetween, pageOf, readBrowseQuery, seasonYearOf } from './filter-and-sort'
import { listPage, listPaths } from './lists'
import { recommend, relatedTo } from './recommendations'
import { searchTitles } from './search'
import { themeCounts, yearCounts } from './themes-and-years'

const summaries = { response: validateAnimeSummaryList }
/**
 * The contract expects what `readBrowseQuery` produces, so the two belong together.
 */
const browseRoute = { ...summaries, query: validateCatalogBrowseQuery, readQuery: readBrowseQuery }
const maxSearchResults = 30
const maxRecommendations = 20

export const area: Area = (api) => {
  for (const path of listPaths) {
    api.on('get', `/anime${path}`, browseRoute, ({ world, url, query }) => {
      // `listPage` gets the path as requested, not the pattern: `/api/v1/anime/top` becomes
      // `/top`. The path is still percent-encoded here.
      const list = listPage(world, url.pathname.slice(`${apiPrefix}/anime`.length), query)
      // An empty array is truthy, so a page past the end is a normal reply; only an unknown list
      // is a 404.
      if (!list) throw new ApiError(404, 'NOT_FOUND')
      return list
    })
  }

  api.on(
    'get',
    '/anime/search',
    { ...summaries, query: validateAnimeSearchQuery },
    ({ world, query }) =>
      searchTitles(catalog(world).all(), query.q)
        .slice(0, maxSearchResults)
        .map(({ summary }) => summary),
  )

  const schedule = {
    query: validateNewEpisodesRequest,
    readQuery: withNumbers('limit'),
    response: validateNewEpisodes,
  }
  api.on('get', '/anime/new-episodes', schedule, ({ world, query }) => {
    const { defaultLimit, windowDays } = episodeScheduleLimits
    const { start_at, end_at, limit = defaultLimit } = query
    const startAt = start_at ? Date.parse(start_at) : world.now()
    // The default window is counted from the requested start, not from the current time.
    const endAt = end_at ? Date.parse(end_at) : startAt + windowDays * 86_400_000
    return episodesBetween(catalog(world).all(), startAt, endAt).slice(0, limit)
  })

  api.on(
    'get',
    '/anime/random',
    { query: validateRandomAnimeQuery, response: validateRandomAnime },
    ({ world, query: { genre } }) => {
      // Only titles with at least one released episode can be drawn. Without a genre the whole
      // remaining catalog takes part.
      const candidates = catalog(world)
        .all()
        .filter(
          ({ summary }) =>
            (summary.episodes_released ?? 0) > 0 && (!genre || summary.genres.includes(genre)),
        )
      // With no candidates the index is 0 and the title undefined, which the next line turns into
      // null.
      const title = candidates[Math.floor(Math.random() * candidates.length)]
      return { anime: title?.summary ?? null }
    },
  )

  api.on(
    'get',
    '/anime/filter-options',
    { response: validateCatalogFilterOptions },
    ({ world }) => {
      // Titles without a season year are dropped and repeated years merged, newest first: 2021,
      // 2023, 2021 gives 2023, 2021.
      const years = catalog(world)
        .all()
        .map(seasonYearOf)
        .filter((year) => year !== null)
      return { season_years: [...new Set(years)].sort((one, other) => other - one) }
    },
  )

  api.on('get', '/anime/themes', { response: validateAnimeThemeCounts }, ({ world }) =>
    themeCounts(catalog(world).all()),
  )

  api.on('get', '/anime/years', { response: validateCatalogYears }, ({ world }) =>
    yearCounts(catalog(world).all()),
  )

  const recommendationsRoute = { ...summaries, body: validateAnimeIdsRequest }
  api.on('post', '/anime/recommendations', recommendationsRoute, ({ world, body }) =>
    recommend(catalog(world).all(), body.ids)
      .slice(0, maxRecommendations)
      .map(({ summary }) => summary),
  )

  // Takes the same recommendations as the route above, but cuts them by the page settings in the
  // body, not at a fixed maximum.
  api.on(
    'post',
    '/anime/recommendations/feed',
    { ...summaries, body: validateRecommendationFeedRequest },
    ({ world, body: { ids, ...page } }) =>
      pageOf(recommend(catalog(world).all(), ids), page).map(({ summary }) => summary),
  )

  api.on(
    'post',
    '/anime/explore',
    { body: validateAnimeIdsRequest, response: validateAnimeExplore },
    ({ world, body: { ids } }) => {
      const titles = catalog(world).all()
      const related = relatedTo(titles, ids)
      // Related titles are removed before the cut, so they do not use up places among the
      // recommendations. `includes` compares by identity, so `recommend` and `relatedTo` must both
      // return the objects from `titles`, not copies.
      const others = recommend(titles, ids).filter((title) => !related.includes(title))
      return {
        relations: related.map(({ summary }) => summary),
        recommendations: others.slice(0, maxRecommendations).map(({ summary }) => summary),
      }
    },
  )

  // This pattern also fits `/anime/random` and other literal paths, which win because `mount`
  // sorts parameters last. An id such as `5x` becomes NaN, matches no title and ends in 404.
  api.on('get', '/anime/:id', { response: validateAnimeDetail }, ({ world, params }) =>
    catalog(world).detail(Number(params['id'])),
  )

  api.on('get', '/anime/:id/similar', { response: validateSimilarAnime }, ({ world, params }) => {
    // Null covers an unknown title, a hidden one and one that has no page of similar titles.
    const similar = catalog(world).similar(Number(params['id']))
    if (!similar) throw new ApiError(404, 'NOT_FOUND')
    return similar
  })
}
