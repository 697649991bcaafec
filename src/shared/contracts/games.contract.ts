/*
 * Describes the data of ranked game runs and their leaderboard, with a type and a validator for
 * each shape. A run request repeats the user and character of the ticket request and adds the
 * ticket with its `request_id`; the run then supplies an id and a seed. During the run, numbered
 * checkpoints carry batches of player actions, and results report the totals. The messages of the
 * game's frame reuse some of these schemas, so a change here also affects them.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import {
  largeCount,
  largePositiveInteger,
  nullable,
  oneOf,
  positiveInteger,
  record,
  uuid,
} from './schemas'
import { GamePolicy } from './tables/game-policy'

/**
 * Both limits are included and fractions are allowed: 2 passes, 2.0001 fails.
 */
const axis = Type.Number({ minimum: -2, maximum: 2 })
const ticket = Type.String({ minLength: 1 })

export const gameCharacter = oneOf(['torvik', 'saelis', 'veyra'])
export type GameCharacter = Static<typeof gameCharacter>
export const validateGameCharacter = check(gameCharacter)

// The replay of a ranked run: the player's inputs, each with its tick of the simulation.
const movementAction = record({
  tick: largeCount,
  type: oneOf(['move', 'dash']),
  x: axis,
  y: axis,
})
export type MovementAction = Static<typeof movementAction>
export const validateMovementAction = check(movementAction)

/**
 * These actions have no direction. Since records reject unknown properties, an ability with `x`
 * and `y` is invalid, even if both are 0.
 */
const abilityAction = record({ tick: largeCount, type: oneOf(['ability', 'reroll']) })
export type AbilityAction = Static<typeof abilityAction>
export const validateAbilityAction = check(abilityAction)

/**
 * Only ASCII letters are allowed, so `dash` passes but `dash-1` fails. This checks the form of the
 * id, not whether such an upgrade exists.
 */
const upgradeAction = record({
  tick: largeCount,
  type: Type.Literal('choose'),
  id: Type.String({ minLength: 1, maxLength: 32, pattern: '^[a-zA-Z]+$' }),
})
export type UpgradeAction = Static<typeof upgradeAction>
export const validateUpgradeAction = check(upgradeAction)

/**
 * The union in the checkpoint schema lists the same three kinds separately. A new kind of action
 * has to be added in both places.
 */
export type RankedRunAction = MovementAction | AbilityAction | UpgradeAction

/**
 * Each field is checked by itself. An empty batch passes, and so does an action whose tick is
 * later than `through_tick`; the schema doesn't compare the two.
 */
export const gameCheckpointRequest = record({
  sequence: largePositiveInteger,
  through_tick: largeCount,
  actions: Type.Array(Type.Union([movementAction, abilityAction, upgradeAction]), {
    maxItems: GamePolicy.maxBatchActions,
  }),
  finish: Type.Boolean(),
})
export type GameCheckpointRequest = Static<typeof gameCheckpointRequest>
export const validateGameCheckpointRequest = check(gameCheckpointRequest)

/**
 * `sequence` may be 0 here, although the sequence of a request starts at 1.
 */
const gameCheckpointResult = record({
  sequence: largeCount,
  ticks: largeCount,
  score: largeCount,
  kills: largeCount,
  bosses: largeCount,
  completed: Type.Boolean(),
})
export type GameCheckpointResult = Static<typeof gameCheckpointResult>
export const validateGameCheckpointResult = check(gameCheckpointResult)

const gameRunTicketRequest = record({ user_id: uuid, character: gameCharacter })
export type GameRunTicketRequest = Static<typeof gameRunTicketRequest>
export const validateGameRunTicketRequest = check(gameRunTicketRequest)

const gameRunTicket = record({ request_id: uuid, ticket })
export type GameRunTicket = Static<typeof gameRunTicket>
export const validateGameRunTicket = check(gameRunTicket)

const gameRunRequest = record({
  user_id: uuid,
  character: gameCharacter,
  request_id: uuid,
  ticket,
})
export type GameRunRequest = Static<typeof gameRunRequest>
export const validateGameRunRequest = check(gameRunRequest)

/**
 * The seed is an unsigned 32-bit integer: 4294967295 passes, 4294967296 fails.
 */
const gameRun = record({
  id: uuid,
  seed: Type.Integer({ minimum: 0, maximum: 0xffffffff }),
})
export type GameRun = Static<typeof gameRun>
export const validateGameRun = check(gameRun)

/**
 * Every field is optional, so `{}` is a valid request. To search for nothing, leave `query` out or
 * send null, as an empty string fails.
 */
const gameLeaderboardRequest = record({
  offset: Type.Optional(largeCount),
  query: Type.Optional(nullable(Type.String({ minLength: 1, maxLength: 100 }))),
  scope: Type.Optional(oneOf(['global', 'following'])),
})
export type GameLeaderboardRequest = Static<typeof gameLeaderboardRequest>
export const validateGameLeaderboardRequest = check(gameLeaderboardRequest)

/**
 * `user_id` is any string here, while the requests above require a UUID.
 */
const gameRankEntry = record({
  rank: positiveInteger,
  user_id: Type.String(),
  username: Type.String(),
  name: nullable(Type.String()),
  avatar: nullable(Type.String()),
  character: gameCharacter,
  score: largeCount,
  ticks: largeCount,
  kills: largeCount,
  bosses: largeCount,
})
export type GameRankEntry = Static<typeof gameRankEntry>
export const validateGameRankEntry = check(gameRankEntry)

const gameLeaderboardPage = record({
  entries: Type.Array(gameRankEntry),
  own: nullable(gameRankEntry),
  total: largeCount,
  has_more: Type.Boolean(),
})
export type GameLeaderboardPage = Static<typeof gameLeaderboardPage>
export const validateGameLeaderboardPage = check(gameLeaderboardPage)
