/*
 * Checks the limits of the game schemas with values just inside and just outside them. The batches
 * go through two validators, once alone and once inside a message from the game's frame, so that
 * both paths keep accepting and rejecting the same input. Small valid fixtures are spread into the
 * cases, which then change what is being tested.
 */
import { expect, test } from 'vitest'
import {
  validateGameCheckpointRequest,
  validateGameCheckpointResult,
  validateGameLeaderboardPage,
  validateGameLeaderboardRequest,
  validateGameRun,
  validateGameRunRequest,
} from './games.contract'
import {
  validateHollowReaverHostMessage,
  validateHollowReaverMessage,
} from './hollow-reaver.contract'

/**
 * The upper-case letters are deliberate test input: UUIDs must be accepted regardless of case.
 */
const id = '0B0E6F5E-0000-0000-0000-00000000000A'
/**
 * Everything around the actions is valid, so the actions alone decide whether a batch passes.
 */
const batch = (...actions: object[]) => ({ sequence: 1, through_tick: 600, actions, finish: false })
const ability = { tick: 5, type: 'ability' }
const choose = (upgrade: string) => ({ tick: 5, type: 'choose', id: upgrade })

// The 4800 is written out instead of being read from `GamePolicy`, so a change of the limit makes
// this case or the one with 4801 fail.
test.each([
  ['every kind of action', batch({ tick: 0, type: 'move', x: -2, y: 2 }, ability, choose('dash'))],
  ['the largest safe tick', batch({ ...ability, tick: Number.MAX_SAFE_INTEGER })],
  ['a full batch', batch(...Array(4800).fill(ability))],
])('a batch with %s is valid', (_name, value) => {
  expect(validateGameCheckpointRequest(value)).toBe(true)
  // The prefix `urn:uuid:` is part of the test, as the UUID format allows it.
  const message = { type: 'rank-checkpoint', run_id: `urn:uuid:${id}`, request: value }
  expect(validateHollowReaverMessage(message)).toBe(true)
})

// Each case breaks one rule. For example, 2 ** 53 is one more than the largest safe integer, and
// the dash lacks `x` and `y`, which it needs just as a move does.
test.each([
  ['one action too many', batch(...Array(4801).fill(ability))],
  ['a tick above the largest safe integer', batch({ ...ability, tick: 2 ** 53 })],
  ['an input out of range', batch({ tick: 1, type: 'move', x: 2.0001, y: 0 })],
  ['a dash without direction', batch({ tick: 1, type: 'dash' })],
  ['an ability with a direction', batch(ability, { ...ability, x: 0, y: 0 })],
  ['an upgrade without letters', batch(choose('dash-1'))],
  ['an upgrade with too many letters', batch(choose('a'.repeat(33)))],
  ['sequence 0', { ...batch(), sequence: 0 }],
])('a batch with %s is invalid', (_name, value) => {
  expect(validateGameCheckpointRequest(value)).toBe(false)
  // The id is valid here, so the message can only fail because of its batch.
  const message = { type: 'rank-checkpoint', run_id: id, request: value }
  expect(validateHollowReaverMessage(message)).toBe(false)
})

const result = { sequence: 0, ticks: 600, score: 10, kills: 1, bosses: 0, completed: false }
/**
 * `anyone` isn't a UUID. It passes in a leaderboard entry, but the same value fails in a run
 * request below.
 */
const entry = {
  rank: 1,
  user_id: 'anyone',
  username: 'lis',
  name: null,
  avatar: null,
  character: 'saelis',
  score: 10,
  ticks: 600,
  kills: 1,
  bosses: 0,
}
const page = { entries: [entry], own: null, total: 1, has_more: false }
const request = { user_id: id, character: 'torvik', request_id: id, ticket: 'x' }

// Each row holds a name, a validator, a value and the expected answer. The search of 100 emoji
// shows how length is counted: the text has 200 UTF-16 units but still fits the maximum of 100, so
// each emoji counts once. The two `restore` rows show that a nullable property may be null but not
// missing.
test.each([
  ['a result', validateGameCheckpointResult, result, true],
  [
    'a result without `completed`',
    validateGameCheckpointResult,
    { ...result, completed: null },
    false,
  ],
  ['a run', validateGameRun, { id, seed: 0xffffffff }, true],
  ['a seed too large', validateGameRun, { id, seed: 2 ** 32 }, false],
  ['a run request', validateGameRunRequest, request, true],
  ['an empty ticket', validateGameRunRequest, { ...request, ticket: '' }, false],
  ['a player without an id', validateGameRunRequest, { ...request, user_id: 'anyone' }, false],
  ['an empty leaderboard request', validateGameLeaderboardRequest, {}, true],
  ['a search of 100 emoji', validateGameLeaderboardRequest, { query: '🦊'.repeat(100) }, true],
  ['an empty search', validateGameLeaderboardRequest, { query: '' }, false],
  ['a leaderboard', validateGameLeaderboardPage, page, true],
  ['rank 0', validateGameLeaderboardPage, { ...page, own: { ...entry, rank: 0 } }, false],
  [
    'a start',
    validateHollowReaverMessage,
    { type: 'rank-start', request: { character: 'veyra', request_id: id } },
    true,
  ],
  [
    'a message with an additional property',
    validateHollowReaverMessage,
    { type: 'ready', more: 1 },
    false,
  ],
  ['an empty save', validateHollowReaverHostMessage, { type: 'restore', save: null }, true],
  ['a missing save', validateHollowReaverHostMessage, { type: 'restore' }, false],
  ['an unknown theme', validateHollowReaverHostMessage, { type: 'theme', theme: 'dark' }, false],
])('%s', (_name, validate, value, passes) => expect(validate(value)).toBe(passes))
