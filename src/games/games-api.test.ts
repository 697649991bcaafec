/*
 * Checks how the leaderboard request is built: null filters are dropped, an offset of 0 is kept,
 * and a space becomes a plus sign. The empty query is rejected before the fake API sees it, so
 * three attempts leave two recorded requests.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../tests/support/unit/fake-api'
import { fetchGameLeaderboard } from './games-api'

const api = fakeApi()

test('the leaderboard request contains only the filters in use, and no impossible username', async () => {
  api.answer({ entries: [], own: null, total: 0, has_more: false })
  await fetchGameLeaderboard({ scope: 'global', query: null, offset: 0 })
  await fetchGameLeaderboard({ scope: 'following', query: 'a b', offset: 10 })
  const empty = fetchGameLeaderboard({ query: '' })
  await expect(empty).rejects.toThrow(new TypeError('Некорректные параметры рейтинга'))
  expect(api.calls.map(({ request }) => request)).toEqual([
    'GET /games/hollow-reaver/leaderboard?scope=global&offset=0',
    'GET /games/hollow-reaver/leaderboard?scope=following&query=a+b&offset=10',
  ])
})
