/*
 * Keeps the state of one session as a pure reducer over server events and local actions. Queues
 * and snapshots carry a round, which decides whether their cards are newer than those held; votes
 * and matches are merged whatever the round. Voted titles are filtered out when a queue is taken
 * and again in selectOpenCards, so a vote takes effect at once. A new connection resets what the
 * server has to send again, but keeps the session, its phase and its matches.
 */
import type {
  MatchAnimeCard,
  MatchedAnime,
  MatchSession,
  MatchSnapshotEvent,
} from '@/shared/contracts/match.contract'

export interface MatchSessionState {
  phase: 'loading' | 'waiting' | 'swiping' | 'results'
  session: MatchSession | null
  /** How many of the two members are connected. Null until the server has sent it on this connection. */
  connectedCount: number | null
  /** The round of the current queue. Null until the server has sent it on this connection. */
  round: number | null
  /** The round for which the server has requested a proposal again. */
  resyncRound: number | null
  /**
   * May still hold titles that were voted on after it was taken. Read the open cards through
   * selectOpenCards.
   */
  queue: readonly MatchAnimeCard[]
  /** The title whose vote has been sent but not confirmed. */
  pendingVote: number | null
  /**
   * Grows without duplicates during a connection and is emptied by a new one.
   */
  votedIds: readonly number[]
  /**
   * Holds each title once and survives a new connection.
   */
  matches: readonly MatchedAnime[]
  /** The match shown in the overlay. */
  matchFlash: MatchedAnime | null
  /**
   * Loading and failure are separate from waitingForSync, which concerns the server's queue.
   */
  queueLoading: boolean
  queueError: boolean
  /** No card is shown until the server sends a queue. */
  waitingForSync: boolean
  /** A fatal error, as text for the viewer. */
  sessionError: string | null
}

/**
 * Also the base for the reset on a new connection, so a new field is reset there unless that case
 * keeps it.
 */
export const initialMatchSessionState: MatchSessionState = {
  phase: 'loading',
  session: null,
  connectedCount: null,
  round: null,
  resyncRound: null,
  queue: [],
  pendingVote: null,
  votedIds: [],
  matches: [],
  matchFlash: null,
  queueLoading: false,
  queueError: false,
  waitingForSync: true,
  sessionError: null,
}

export type MatchSessionAction =
  | { type: 'transport_open' | 'queue_failed' | 'resync_answered' }
  | { type: 'match_flash_cleared' | 'session_finished' }
  | { type: 'bootstrap_loaded' | 'session_joined'; session: MatchSession }
  | { type: 'session_failed'; message: string }
  | { type: 'connected_count_updated'; connectedCount: number }
  | { type: 'queue_loading' | 'waiting_for_sync'; value: boolean }
  | { type: 'queue_synced'; round: number; items: readonly MatchAnimeCard[] }
  | { type: 'snapshot'; snapshot: MatchSnapshotEvent }
  | { type: 'resync_requested'; round: number }
  | { type: 'vote_submitted' | 'vote_registered'; animeId: number }
  | { type: 'match_received'; match: MatchedAnime }

export function matchSessionReducer(
  state: MatchSessionState,
  action: MatchSessionAction,
): MatchSessionState {
  switch (action.type) {
    // With the round back at null, the next queue is accepted whatever its number. The matches
    // stay, so a repeated match event is still recognised as known.
    case 'transport_open':
      return {
        ...initialMatchSessionState,
        phase: state.phase,
        session: state.session,
        matches: state.matches,
        matchFlash: state.matchFlash,
        queueLoading: state.queueLoading,
        queueError: state.queueError,
      }
    case 'bootstrap_loaded':
      return {
        ...state,
        session: action.session,
        phase: phaseOf(action.session),
        sessionError: null,
      }
    // The queue is kept but hidden: selectOpenCards returns nothing while there is an error.
    case 'session_failed':
      return { ...state, sessionError: action.message, pendingVote: null, waitingForSync: true }
    case 'connected_count_updated':
      return { ...state, connectedCount: action.connectedCount }
    case 'session_joined':
      // A join that arrives late must not reopen a finished session.
      if (state.phase === 'results') return state
      return { ...state, session: action.session, phase: 'swiping' }
    // A new load clears the old error, but the end of a load leaves it. A failure reported before
    // the load ends therefore stays visible.
    case 'queue_loading':
      return {
        ...state,
        queueLoading: action.value,
        queueError: action.value ? false : state.queueError,
      }
    case 'queue_failed':
      return { ...state, queueError: true }
    case 'waiting_for_sync':
      return { ...state, waitingForSync: action.value }
    case 'queue_synced':
      return takeQueue(state, action)
    case 'snapshot':
      return mergeSnapshot(state, action.snapshot)
    case 'resync_requested':
      return { ...state, resyncRound: action.round }
    case 'resync_answered':
      return { ...state, resyncRound: null }
    case 'vote_submitted':
      return { ...state, pendingVote: action.animeId }
    case 'vote_registered':
      return registerVote(state, action.animeId)
    case 'match_received':
      return receiveMatch(state, action.match)
    case 'match_flash_cleared':
      return { ...state, matchFlash: null }
    case 'session_finished':
      return { ...state, phase: 'results', waitingForSync: false, pendingVote: null }
  }
}

const hasPartner = ({ partner_id }: MatchSession) => partner_id !== null

function phaseOf(session: MatchSession): MatchSessionState['phase'] {
  return hasPartner(session) ? 'swiping' : 'waiting'
}

/**
 * Keeps the order of the queue. The set avoids a search through the votes for each card.
 */
function unvoted(queue: readonly MatchAnimeCard[], votedIds: readonly number[]): MatchAnimeCard[] {
  const voted = new Set(votedIds)
  return queue.filter(({ id }) => !voted.has(id))
}

function takeQueue(
  state: MatchSessionState,
  { round, items }: { round: number; items: readonly MatchAnimeCard[] },
): MatchSessionState {
  // Only a higher round is taken: at round 2 a queue of round 2 is ignored and one of round 3
  // accepted. With no round yet, the first queue is accepted.
  if (state.round !== null && round <= state.round) return state
  // The wait ends even if the votes leave none of the items, which then counts as a finished
  // queue.
  return {
    ...state,
    round,
    queue: unvoted(items, state.votedIds),
    waitingForSync: false,
    resyncRound: null,
    queueError: false,
  }
}

/** A snapshot may arrive after a newer queue. Its votes and matches still count. */
function mergeSnapshot(state: MatchSessionState, snapshot: MatchSnapshotEvent): MatchSessionState {
  const { round, queue, voted_ids, matches } = snapshot
  // An equal round isn't old, so such a snapshot replaces the queue, unlike in takeQueue.
  const isOld = state.round !== null && round < state.round
  // A partner who is already known stays. A snapshot taken before the join would otherwise send
  // the session back to waiting.
  const session = state.session && hasPartner(state.session) ? state.session : snapshot.session
  // Neither side is complete: the snapshot may lack a vote just registered here, and the state is
  // empty after a new connection.
  const votedIds = [...new Set([...voted_ids, ...state.votedIds])]
  // The merged votes decide. With title 1 pending, votes on [2] leave it pending and votes on [1]
  // settle it.
  const isPending = state.pendingVote !== null && !votedIds.includes(state.pendingVote)
  const merged = {
    ...state,
    session,
    phase: state.phase === 'results' ? state.phase : phaseOf(session),
    queue: unvoted(isOld ? state.queue : queue, votedIds),
    pendingVote: isPending ? state.pendingVote : null,
    votedIds,
    matches: mergeMatches(matches, state.matches),
  }
  // An old snapshot must not touch the round or the wait, which belong to the newer queue. Round 0
  // keeps the cards hidden until a real queue arrives.
  return isOld ? merged : { ...merged, round, waitingForSync: round === 0, queueError: false }
}

/** In the server's order. Known matches keep their records. */
function mergeMatches(
  fromServer: readonly MatchedAnime[],
  current: readonly MatchedAnime[],
): readonly MatchedAnime[] {
  // A Map keeps the place of the first entry and the value of the last. Server titles 5, 7 with a
  // known 7 give 5, 7, where 7 is the known record. Titles the server didn't list go to the end.
  const byTitle = new Map([...fromServer, ...current].map((match) => [match.anilist_id, match]))
  return [...byTitle.values()]
}

function registerVote(state: MatchSessionState, animeId: number): MatchSessionState {
  // A vote on another title doesn't settle the pending one.
  const pendingVote = state.pendingVote === animeId ? null : state.pendingVote
  // A repeated vote stops here, so it can't start a wait for a queue that has already ended.
  if (state.votedIds.includes(animeId)) return { ...state, pendingVote }
  const votedIds = [...state.votedIds, animeId]
  // Counted with the new vote included: a queue of title 1 alone is done once 1 is registered, and
  // the wait for the next round begins.
  const isQueueDone = unvoted(state.queue, votedIds).length === 0
  return {
    ...state,
    pendingVote,
    votedIds,
    waitingForSync: state.waitingForSync || isQueueDone,
  }
}

function receiveMatch(state: MatchSessionState, match: MatchedAnime): MatchSessionState {
  // A known match returns the same state, so its overlay doesn't open a second time.
  const isKnown = state.matches.some(({ anilist_id }) => anilist_id === match.anilist_id)
  if (isKnown) return state
  return { ...state, matches: [...state.matches, match], matchFlash: match }
}

/** The titles that can be voted on: the current card and those after it. */
export function selectOpenCards(state: MatchSessionState): readonly MatchAnimeCard[] {
  // The wait hides the cards even when the queue still has some.
  if (state.waitingForSync || state.sessionError !== null) return []
  return unvoted(state.queue, state.votedIds)
}
