/*
 * Plays ranked runs through the HTTP API and checks which checkpoints are accepted, what a refused
 * one does to the run, and how the leaderboard reflects it. Each test creates its own client and
 * signs in before its first request.
 */
import { expect, test } from 'vitest'
import { personId } from '../seed/people'
import { testClient } from '../test-client'

const base = '/games/hollow-reaver'

/**
 * Gets a ticket and starts a run with it twice, since a repeated start has to return the same run.
 * The returned `send` submits a batch and gives its error code, or the whole result if there was
 * no error.
 */
async function startRun({ request }: ReturnType<typeof testClient>, user_id: string) {
  const player = { user_id, character: 'torvik' }
  const ticket = await (await request('POST', `${base}/run-tickets`, player)).json()
  const start = () => request('POST', `${base}/runs`, { ...player, ...ticket })
  const run = await (await start()).json()
  expect(await (await start()).json()).toEqual(run)
  const send = async (sequence: number, through_tick: number, actions: object[] = []) => {
    const batch = { sequence, through_tick, actions, finish: false }
    const response = await (
      await request('POST', `${base}/runs/${run.id}/checkpoint`, batch)
    ).json()
    return response.error?.code ?? response
  }
  return { send }
}

test('a run keeps its verified score and ends with the first invalid action', async () => {
  const player = testClient()
  await player.signIn('aya_aya')
  const { send } = await startRun(player, personId('aya_aya'))
  const proved = await send(1, 300)
  expect(proved).toMatchObject({ sequence: 1, ticks: 300, completed: false })
  // Repeating a batch returns the saved result, while skipping number 2 is refused without ending
  // the run.
  expect(await send(1, 300)).toEqual(proved)
  expect(await send(3, 400)).toBe('GAME_RUN_CONFLICT')

  const unearned = [{ tick: 300, type: 'choose', id: 'damage' }]
  expect(await send(2, 310, unearned)).toBe('GAME_REPLAY_INVALID')
  // The same batch without the bad action is refused too, because the failed replay was discarded.
  expect(await send(2, 310)).toBe('GAME_REPLAY_INVALID')
  const page = await (await player.request('GET', `${base}/leaderboard?query=@AYA`)).json()
  expect(page.entries).toEqual([page.own])
  // The score from the first batch survives the failure. The search also shows that the @ and the
  // letter case are ignored.
  expect(page.own).toMatchObject({ rank: 12, score: proved.score, ticks: 300 })

  await player.signIn('mika')
  // The owner is checked before the state of the replay, hence a different code than above.
  expect(await send(2, 310)).toBe('GAME_RUN_OWNER_CHANGED')
})

test('the leaderboard of followed players keeps their global ranks', async () => {
  const { request, signIn } = testClient()
  await signIn('tasya_m')
  const list = async (query: string) =>
    (await request('GET', `${base}/leaderboard?${query}`)).json()
  const { entries } = await list('scope=following')
  expect(entries.map(({ username }: { username: string }) => username)).toEqual([
    'rin_s',
    'nika',
    'mika',
  ])
  // Rank 2 for the first entry shows that someone who isn't followed stands above it.
  expect(entries[0].rank).toBe(2)
  expect(await list('offset=10')).toMatchObject({ total: 11, has_more: false })
})
