/*
 * Feeds lists of actions to the reducer and checks the state they leave, with no server and no
 * React. Most cases start from a loaded session that has a partner. The table covers queues,
 * rounds and waiting; the tests after it cover pending votes, matches and phases.
 */
import { expect, test } from 'vitest'
import type { MatchAnimeCard, MatchedAnime } from '@/shared/contracts/match.contract'
import {
  initialMatchSessionState,
  type MatchSessionAction,
  type MatchSessionState,
  matchSessionReducer,
  selectOpenCards,
} from './match-session-state'

const alone = { id: 's', code: 'K7FQ2M', creator_id: 'mika', partner_id: null }
const session = { ...alone, partner_id: 'rin' }
/**
 * Cards carry just an id, which is the one field the reducer reads from them.
 */
const cards = (...ids: number[]) => ids.map((id) => ({ id }) as MatchAnimeCard)
const match = (anilist_id: number, title = 'Кит') => ({ anilist_id, title }) as MatchedAnime

type Snapshot = Extract<MatchSessionAction, { type: 'snapshot' }>['snapshot']
/**
 * The default round is 2. After a queue of round 2 the snapshot counts as current, and after a
 * queue of round 3 as old.
 */
const snapshot = (changes: Partial<Snapshot>): MatchSessionAction => ({
  type: 'snapshot',
  snapshot: {
    type: 'snapshot',
    session,
    round: 2,
    queue: [],
    voted_ids: [],
    matches: [],
    ...changes,
  },
})
const queue = (round: number, ...ids: number[]): MatchSessionAction => ({
  type: 'queue_synced',
  round,
  items: cards(...ids),
})
const voted = (animeId: number): MatchSessionAction => ({ type: 'vote_registered', animeId })

/**
 * Folds the actions in order, as a running session would dispatch them.
 */
function after(...actions: MatchSessionAction[]): MatchSessionState {
  const start: MatchSessionAction = { type: 'bootstrap_loaded', session }
  return [start, ...actions].reduce(matchSessionReducer, initialMatchSessionState)
}
/**
 * The open cards are read through selectOpenCards, so an empty list can also mean that cards are
 * hidden. After an error the queue still holds card 1, yet none is open.
 */
const shown = (state: MatchSessionState) => ({
  round: state.round,
  open: selectOpenCards(state).map(({ id }) => id),
  waits: state.waitingForSync,
})

// Queues and snapshots treat an equal round differently. A second queue of round 2 is ignored and
// card 1 stays, while a snapshot of round 2 replaces cards 1 and 2 with 4 and 5. The old snapshot
// brings card 4, which is dropped, and a vote on 1, which counts and leaves card 2.
test.each<[string, MatchSessionAction[], ReturnType<typeof shown>]>([
  ['a new queue ends the wait', [queue(1, 1, 2)], { round: 1, open: [1, 2], waits: false }],
  [
    'a queue of the same round is stale',
    [queue(2, 1), queue(2, 3)],
    { round: 2, open: [1], waits: false },
  ],
  [
    'titles that were voted on are removed',
    [queue(1, 1, 2), voted(1), queue(2, 2, 1, 3)],
    { round: 2, open: [2, 3], waits: false },
  ],
  ['the last vote waits for more', [queue(1, 1), voted(1)], { round: 1, open: [], waits: true }],
  [
    'a snapshot of the same round replaces the queue',
    [queue(2, 1, 2), snapshot({ queue: cards(4, 5), voted_ids: [4] })],
    { round: 2, open: [5], waits: false },
  ],
  [
    'an old snapshot only adds votes',
    [queue(3, 1, 2), snapshot({ queue: cards(4), voted_ids: [1] })],
    { round: 3, open: [2], waits: false },
  ],
  [
    'no cards before the first queue',
    [snapshot({ round: 0 })],
    { round: 0, open: [], waits: true },
  ],
  [
    "a finished queue doesn't wait for more",
    [snapshot({ queue: cards(4), voted_ids: [4] })],
    { round: 2, open: [], waits: false },
  ],
  [
    'a new connection forgets the round',
    [queue(3, 1), { type: 'transport_open' }],
    { round: null, open: [], waits: true },
  ],
  [
    'no cards after an error',
    [queue(3, 1), { type: 'session_failed', message: 'Нет связи' }],
    { round: 3, open: [], waits: true },
  ],
])('%s', (_name, actions, expected) => expect(shown(after(...actions))).toEqual(expected))

test('a vote is pending until an event or a snapshot confirms it', () => {
  const submitted: MatchSessionAction = { type: 'vote_submitted', animeId: 1 }
  // The extra actions run after the vote on title 1 was submitted, so each line below shows what
  // they do to it.
  const pending = (...actions: MatchSessionAction[]) =>
    after(queue(2, 1, 2), submitted, ...actions).pendingVote
  // A confirmation of another title leaves the vote pending.
  expect(pending(voted(2))).toBe(1)
  expect(pending(voted(1))).toBeNull()
  expect(pending(snapshot({ voted_ids: [2] }))).toBe(1)
  expect(pending(snapshot({ voted_ids: [1] }))).toBeNull()
  // A new connection gives up the pending vote without a confirmation.
  expect(pending({ type: 'transport_open' })).toBeNull()
})

test('each title matches once, and matches of a snapshot show no overlay', () => {
  const found: MatchSessionAction = { type: 'match_received', match: match(7, 'Наш') }
  const cleared: MatchSessionAction = { type: 'match_flash_cleared' }
  // The second event comes after the overlay was cleared and must not open it again. The snapshot
  // then brings title 7 under another name.
  const state = after(found, cleared, found, snapshot({ matches: [match(5), match(7, 'Их')] }))
  // Title 5 comes first because the server lists it first, and title 7 keeps the record that
  // arrived with the event.
  expect(state.matches).toEqual([match(5), match(7, 'Наш')])
  expect(state.matchFlash).toBeNull()
  // Shows that a single event does set the overlay, so the null above comes from the clearing.
  expect(after(found).matchFlash).toEqual(match(7, 'Наш'))
})

test('swiping starts with the partner, and the results are final', () => {
  const start = matchSessionReducer(initialMatchSessionState, {
    type: 'bootstrap_loaded',
    session: alone,
  })
  expect(start.phase).toBe('waiting')
  // The default snapshot has a session with a partner, which is enough to leave the waiting phase.
  expect(matchSessionReducer(start, snapshot({})).phase).toBe('swiping')
  const joined: MatchSessionAction = { type: 'session_joined', session }
  expect(matchSessionReducer(start, joined).phase).toBe('swiping')
  // Neither a late join nor a late snapshot leads back from the results to swiping.
  expect(after({ type: 'session_finished' }, joined, snapshot({})).phase).toBe('results')
})
