import { type Static, Type } from 'typebox'
import { AnimeFormat } from './anime.contract'
import { check } from './check'
import { count, nullable, positiveInteger, record } from './schemas'

const text = nullable(Type.String())

/** Two people who choose a title together. The partner is null until somebody has joined with the code. */
export const MatchSession = record({
  id: Type.String(),
  code: Type.String(),
  creator_id: Type.String(),
  partner_id: text,
})
export type MatchSession = Static<typeof MatchSession>

/** A title in the queue that both vote on. */
export const MatchAnimeCard = record({
  id: positiveInteger,
  title: text,
  title_en: text,
  title_romaji: text,
  image: text,
  rating: nullable(Type.Number()),
  year: nullable(Type.Integer()),
  episodes: nullable(Type.Integer()),
  synopsis: text,
  genres: Type.Array(Type.String()),
  format: nullable(AnimeFormat),
})
export type MatchAnimeCard = Static<typeof MatchAnimeCard>

/** A title that both like. Sent as an event, and in snapshots. */
export const MatchedAnime = record({
  anilist_id: positiveInteger,
  title: text,
  title_en: text,
  title_romaji: text,
  image: text,
  type: Type.Literal('match'),
})
export type MatchedAnime = Static<typeof MatchedAnime>

export const MatchJoinRequest = record({ code: Type.String({ pattern: '^[A-Z0-9]{6}$' }) })
export type MatchJoinRequest = Static<typeof MatchJoinRequest>

export const MatchCommand = Type.Union([
  record({ type: Type.Literal('vote'), anilist_id: positiveInteger, liked: Type.Boolean() }),
  /** Titles that a user suggests for the queue of the next round. */
  record({ type: Type.Literal('rec_list'), round: count, ids: Type.Array(positiveInteger) }),
  record({ type: Type.Literal('ping') }),
])
export type MatchCommand = Static<typeof MatchCommand>

const connectedCount = Type.Integer({ minimum: 0, maximum: 2 })
const queue = Type.Array(MatchAnimeCard)

const MatchSnapshotEvent = record({
  session: MatchSession,
  /** 0 before the first queue. */
  round: count,
  queue,
  voted_ids: Type.Array(positiveInteger),
  matches: Type.Array(MatchedAnime),
  type: Type.Literal('snapshot'),
})
export type MatchSnapshotEvent = Static<typeof MatchSnapshotEvent>

export const MatchServerEvent = Type.Union([
  record({ connected_count: connectedCount, type: Type.Literal('connected_count') }),
  record({
    user_id: Type.String(),
    connected_count: connectedCount,
    type: Type.Literal('user_connected'),
  }),
  record({
    user_id: Type.String(),
    connected_count: connectedCount,
    type: Type.Literal('user_disconnected'),
  }),
  record({ session: MatchSession, type: Type.Literal('partner_joined') }),
  record({ type: Type.Literal('session_finished') }),
  record({
    user_id: Type.String(),
    anilist_id: positiveInteger,
    type: Type.Literal('vote_registered'),
  }),
  MatchedAnime,
  /** The server requests the `rec_list` of this round, perhaps again. */
  record({ round: count, type: Type.Literal('need_resync') }),
  record({ round: positiveInteger, queue, type: Type.Literal('sync_queue') }),
  MatchSnapshotEvent,
  record({ type: Type.Literal('pong') }),
])
export type MatchServerEvent = Static<typeof MatchServerEvent>

export const validateMatchSession = check(MatchSession)
export const validateMatchJoinRequest = check(MatchJoinRequest)
export const validateMatchCommand = check(MatchCommand)
export const validateMatchServerEvent = check(MatchServerEvent)
