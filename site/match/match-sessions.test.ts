/*
 * Plays a room of two through its commands and collects the title ids of each queue that the
 * second member receives.
 */
import { expect, test } from 'vitest'
import type { MatchServerEvent } from '@/shared/contracts/match.contract'
import { personId } from '../seed/people'
import { World } from '../state-and-clock'
import { matchSessions } from './match-sessions'

test('the slower user gets new titles even if the faster one proposed none', () => {
  const [mika, nika] = ['mika', 'nika'].map(personId) as [string, string]
  const room = matchSessions(new World()).create(mika)
  room.join(nika)
  const queues: number[][] = []
  const receive = (event: MatchServerEvent) => {
    if (event.type === 'sync_queue') queues.push(event.queue.map(({ id }) => id))
  }
  room.connect({ userId: nika, receive })
  // Each new queue raises the room's round by one, so the number of queues received is the current
  // round. The room ignores proposals for another round.
  const propose = (userId: string, ...ids: number[]) =>
    room.handleCommand(userId, { type: 'rec_list', round: queues.length, ids })
  const skip = (userId: string, anilist_id: number) =>
    room.handleCommand(userId, { type: 'vote', anilist_id, liked: false })

  propose(mika, 101)
  propose(nika, 101)
  skip(mika, 101)
  // An empty list still counts as a proposal, so a second queue goes out, with 101 kept for the
  // slower user.
  propose(mika)
  skip(nika, 101)
  propose(nika, 102)
  expect(queues).toEqual([[101], [101], [102]])
})
