/*
 * Describes two answers that suggest titles, with the related and recommended ones or a random
 * one, and derives a type and a validator from each.
 */
import { type Static, Type } from 'typebox'
import { AnimeResponse } from './anime.contract'
import { check } from './check'
import { nullable, record } from './schemas'

export const AnimeExploreResponse = record({
  relations: Type.Array(AnimeResponse),
  recommendations: Type.Array(AnimeResponse),
})
export type AnimeExploreResponse = Static<typeof AnimeExploreResponse>

/**
 * The property is required even without a title: `{ anime: null }` passes, `{}` doesn't.
 */
export const RandomAnimeResponse = record({ anime: nullable(AnimeResponse) })
export type RandomAnimeResponse = Static<typeof RandomAnimeResponse>

export const validateAnimeExplore = check(AnimeExploreResponse)
export const validateRandomAnime = check(RandomAnimeResponse)
