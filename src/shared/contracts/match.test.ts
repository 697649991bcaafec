import { expect, test } from 'vitest'
import {
  validateMatchCommand,
  validateMatchJoinRequest,
  validateMatchServerEvent,
} from './match.contract'

const session = { id: 's', code: 'K7FQ2M', creator_id: 'mika', partner_id: null }
const names = { title: null, title_en: null, title_romaji: null, image: null }
const match = { anilist_id: 5, ...names, type: 'match' }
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

test.each([
  ['a snapshot before the first queue', snapshot, true],
  ['its matches without their type', { ...snapshot, matches: [{ ...match, type: undefined }] }],
  [
    'its queue with a field too many',
    { ...snapshot, queue: [{ ...card, image_dimensions: null }] },
  ],
  ['its queue with a format in small letters', { ...snapshot, queue: [{ ...card, format: 'tv' }] }],
  [
    'a session without its partner',
    { type: 'partner_joined', session: { ...session, partner_id: undefined } },
  ],
  ['a queue of round 0', { type: 'sync_queue', round: 0, queue: [] }],
  ['a queue of round 1', { type: 'sync_queue', round: 1, queue: [] }, true],
  ['a question about round 0', { type: 'need_resync', round: 0 }, true],
  ['two who are there', { type: 'connected_count', connected_count: 2 }, true],
  ['three who are there', { type: 'user_connected', user_id: 'mika', connected_count: 3 }],
  ['an end with a reason', { type: 'session_finished', reason: 'bored' }],
  ['an event that the channel has not', { type: 'error' }],
])('the channel tells %s', (_name, event, passes = false) =>
  expect(validateMatchServerEvent(event)).toBe(passes),
)

test.each([
  ['an empty proposal', { type: 'rec_list', round: 0, ids: [] }, true],
  ['a vote for no title', { type: 'vote', anilist_id: 0, liked: true }],
  ['a vote in words', { type: 'vote', anilist_id: 5, liked: 'true' }],
])('the client sends %s', (_name, command, passes = false) =>
  expect(validateMatchCommand(command)).toBe(passes),
)

test.each([
  ['000000', true],
  ['K7FQ2M', true],
  ['k7fq2m', false],
  ['K7FQ2', false],
  ['K7FQ2MM', false],
  ['K7F-2M', false],
  ['K7FQ2M\n', false],
])('the code %j', (code, passes) => expect(validateMatchJoinRequest({ code })).toBe(passes))
