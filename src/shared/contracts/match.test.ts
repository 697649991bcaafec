/*
 * Checks which server events, client commands and join codes the match schemas accept. The
 * fixtures build on each other, from names to cards and matches to a whole snapshot, so that a
 * case can break one nested detail and show that the validator looks that deep.
 */
import { expect, test } from 'vitest'
import {
  validateMatchCommand,
  validateMatchJoinRequest,
  validateMatchServerEvent,
} from './match.contract'

const session = { id: 's', code: 'K7FQ2M', creator_id: 'mika', partner_id: null }
/**
 * All four names may be null, but none may be missing.
 */
const names = { title: null, title_en: null, title_romaji: null, image: null }
const match = { anilist_id: 5, ...names, type: 'match' }
/**
 * The fraction and the negative year are valid: `rating` is any number and `year` any integer.
 */
const card = {
  id: 5,
  ...names,
  rating: 7.25,
  year: -1,
  episodes: null,
  synopsis: null,
  genres: [],
  format: null,
}
const snapshot = {
  session,
  round: 0,
  queue: [card],
  voted_ids: [],
  matches: [match],
  type: 'snapshot',
}

// Rows without a third element are expected to fail, because `passes` defaults to false. Round 0
// is valid in a snapshot and in a resync request, but a `sync_queue` starts at round 1.
test.each([
  ['a snapshot before the first queue', snapshot, true],
  [
    'a snapshot with matches without a type',
    { ...snapshot, matches: [{ ...match, type: undefined }] },
  ],
  [
    'a snapshot with an additional property in its queue',
    { ...snapshot, queue: [{ ...card, image_dimensions: null }] },
  ],
  ['a snapshot with a lower-case format', { ...snapshot, queue: [{ ...card, format: 'tv' }] }],
  [
    'a session without its partner',
    { type: 'partner_joined', session: { ...session, partner_id: undefined } },
  ],
  ['a queue of round 0', { type: 'sync_queue', round: 0, queue: [] }],
  ['a queue of round 1', { type: 'sync_queue', round: 1, queue: [] }, true],
  ['a resync request for round 0', { type: 'need_resync', round: 0 }, true],
  ['two connected users', { type: 'connected_count', connected_count: 2 }, true],
  ['three connected users', { type: 'user_connected', user_id: 'mika', connected_count: 3 }],
  ['an end with a reason', { type: 'session_finished', reason: 'bored' }],
  ['an unknown event', { type: 'error' }],
])('server event: %s', (_name, event, passes = false) =>
  expect(validateMatchServerEvent(event)).toBe(passes),
)

// An empty list of suggestions is a valid answer, whereas a title id must be at least 1.
test.each([
  ['an empty list of suggestions', { type: 'rec_list', round: 0, ids: [] }, true],
  ['a vote without a title', { type: 'vote', anilist_id: 0, liked: true }],
  ['a vote as a string', { type: 'vote', anilist_id: 5, liked: 'true' }],
])('client command: %s', (_name, command, passes = false) =>
  expect(validateMatchCommand(command)).toBe(passes),
)

// Without the `m` flag, `$` matches only at the very end in JavaScript, so a trailing line break
// fails. Digits alone are enough for a code.
test.each([
  ['000000', true],
  ['K7FQ2M', true],
  ['k7fq2m', false],
  ['K7FQ2', false],
  ['K7FQ2MM', false],
  ['K7F-2M', false],
  ['K7FQ2M\n', false],
])('the code %j', (code, passes) => expect(validateMatchJoinRequest({ code })).toBe(passes))
