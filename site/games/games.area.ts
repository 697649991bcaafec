/*
 * Registers the HTTP routes of the game's ranked runs and its leaderboard. A player gets a ticket,
 * exchanges it for a run and sends the inputs in checkpoints; the handlers check who is calling
 * and leave the rest to the ranked runs of the call's world. The leaderboard is computed from the
 * best runs on each request, so an accepted checkpoint shows up at once.
 */
import {
  type GameRankEntry,
  validateGameCheckpointRequest,
  validateGameCheckpointResult,
  validateGameLeaderboardPage,
  validateGameLeaderboardRequest,
  validateGameRun,
  validateGameRunRequest,
  validateGameRunTicket,
  validateGameRunTicketRequest,
} from '@/shared/contracts/games.contract'
import { GamePolicy } from '@/shared/contracts/tables/game-policy'
import { ApiError, type Area, type Call, withNumbers } from '../api'
import { accounts, requireViewer, viewerOf } from '../people/accounts'
import { socialGraph } from '../people/social-graph'
import type { World } from '../state-and-clock'
import { rankedRuns } from './ranked-runs'

/**
 * The body names the player, so it must agree with the session. They differ if, for example,
 * another account has signed in since the game was opened.
 */
function requirePlayer(call: Call<{ user_id: string }, unknown>): void {
  if (requireViewer(call).profile.id !== call.body.user_id) {
    throw new ApiError(403, 'GAME_RUN_OWNER_CHANGED')
  }
}

/** Every player's best run, the highest score first. */
function ranking(world: World): GameRankEntry[] {
  const { all } = accounts(world)
  return [...rankedRuns(world).best]
    .flatMap(([user_id, run]) => {
      const profile = all.get(user_id)?.profile
      // Players without an account or a username are dropped before ranks are given, so they leave
      // no gaps.
      if (!profile?.username) return []
      const { username, name, avatar } = profile
      return [{ user_id, username, name, avatar, ...run }]
    })
    .sort((one, other) => other.score - one.score)
    .map((entry, index) => ({ rank: index + 1, ...entry }))
}

export const area: Area = (api) => {
  const base = '/games/hollow-reaver'

  api.on(
    'post',
    `${base}/run-tickets`,
    { body: validateGameRunTicketRequest, response: validateGameRunTicket },
    (call) => {
      requirePlayer(call)
      return rankedRuns(call.world).issueTicket(call.body)
    },
  )

  api.on(
    'post',
    `${base}/runs`,
    { body: validateGameRunRequest, response: validateGameRun },
    (call) => {
      requirePlayer(call)
      return rankedRuns(call.world).start(call.body)
    },
  )

  api.on(
    'post',
    `${base}/runs/:runId/checkpoint`,
    { body: validateGameCheckpointRequest, response: validateGameCheckpointResult },
    (call) => {
      // A checkpoint's body isn't compared with the session here: `accept` compares the viewer
      // with the run's owner.
      const { id } = requireViewer(call).profile
      return rankedRuns(call.world).accept(call.params['runId'] ?? '', id, call.body)
    },
  )

  const leaderboard = {
    query: validateGameLeaderboardRequest,
    readQuery: withNumbers('offset'),
    response: validateGameLeaderboardPage,
  }
  api.on('get', `${base}/leaderboard`, leaderboard, (call) => {
    const { scope, query, offset = 0 } = call.query
    const fullRanking = ranking(call.world)
    // Looked up before filtering, so viewers see their own entry even if the search or the scope
    // excludes it. It is null for guests and for those without a run.
    const own = fullRanking.find(({ user_id }) => user_id === viewerOf(call)?.profile.id) ?? null
    // Only this scope demands a session; other requests work for guests.
    const followed =
      scope === 'following'
        ? socialGraph(call.world).followedBy(requireViewer(call).profile.id)
        : undefined
    const search = query?.toLowerCase().replace(/^@/, '') ?? ''
    // Filtering keeps the ranks of the full ranking: the first match may well have rank 2.
    const matching = fullRanking.filter(
      ({ user_id, username }) =>
        (!followed || followed.includes(user_id)) && username.toLowerCase().includes(search),
    )
    const end = offset + GamePolicy.leaderboardPageSize
    const entries = matching.slice(offset, end)
    // With 11 matches and offset 10, one entry is left and `has_more` is false, as 11 doesn't
    // exceed the end of the page.
    return { entries, own, total: matching.length, has_more: matching.length > end }
  })
}
