/*
 * Describes the data behind collection pages: how many titles each theme, year and season has, and
 * the titles similar to a given one. Themes, seasons and years reuse the detail contract's
 * schemas, so the codes match those in a title's own record.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { AnimeTheme, CatalogSeason, CatalogYear } from './anime-detail.contract'
import { check } from './check'
import { positiveInteger, record } from './schemas'

/**
 * Counts start at 1, so a theme without titles has to be left out instead of listed with 0.
 */
export const AnimeThemeCountResponse = record({ theme: AnimeTheme, count: positiveInteger })
export type AnimeThemeCountResponse = Static<typeof AnimeThemeCountResponse>

export const CatalogSeasonCountResponse = record({ season: CatalogSeason, count: positiveInteger })
export type CatalogSeasonCountResponse = Static<typeof CatalogSeasonCountResponse>

/**
 * `seasons` may be empty, and nothing here compares its counts with the year's total.
 */
export const CatalogYearResponse = record({
  year: CatalogYear,
  count: positiveInteger,
  seasons: Type.Array(CatalogSeasonCountResponse),
})
export type CatalogYearResponse = Static<typeof CatalogYearResponse>

export const SimilarAnimeItemResponse = record({
  ...AnimeResponse.properties,
  shared_genres: Type.Array(Type.String()),
  shared_themes: Type.Array(AnimeTheme, { uniqueItems: true }),
})
export type SimilarAnimeItemResponse = Static<typeof SimilarAnimeItemResponse>

/** There is no page for fewer than six similar titles. */
export const SimilarAnimeResponse = record({
  anime: AnimeResponse,
  items: Type.Array(SimilarAnimeItemResponse, { minItems: 6 }),
})
export type SimilarAnimeResponse = Static<typeof SimilarAnimeResponse>

export const validateAnimeThemeCounts = check(Type.Array(AnimeThemeCountResponse))
export const validateCatalogYears = check(Type.Array(CatalogYearResponse))
export const validateSimilarAnime = check(SimilarAnimeResponse)
