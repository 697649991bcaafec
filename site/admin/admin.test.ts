/*
 * Drives the admin routes through a test client and checks their effect on what ordinary routes
 * return. Each test builds its own client, signs in, and reads JSON through a helper that also
 * asserts a 200 answer. The first test follows one title through hiding, refused decisions and
 * restoring; the second hides titles before it asks for rooms and another user's profile; the last
 * checks that a signed-in user without administrator rights is turned away.
 */
import { expect, test } from 'vitest'
import type { ContentReviewResponse } from '@/shared/contracts/admin-content-review.contract'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { StreamerDetail } from '@/shared/contracts/streamers.contract'
import { powerUser } from '../seed/power-user'
import { testClient } from '../test-client'

/**
 * The path is passed to `expect` as its message, so a failed read names the route that broke.
 * `Reply` is only a cast: the body's shape isn't checked here.
 */
function createReader({ request }: Pick<ReturnType<typeof testClient>, 'request'>) {
  return async <Reply>(path: string): Promise<Reply> => {
    const response = await request('GET', path)
    expect(response.status, path).toBe(200)
    return (await response.json()) as Reply
  }
}

test('a hidden title disappears from every list and can be restored', async () => {
  const { request, signIn } = testClient()
  const read = createReader({ request })
  await signIn('sova')
  const { id: actor_id } = await read<{ id: string }>('/users/me')
  const id = 102
  // Returns the names of the lists that contain the title, in the order the object declares them.
  // The expectations below compare whole arrays, so that order matters.
  const listsWithTitle = async () => {
    const streamer = await read<StreamerDetail>('/streamers/57ea3e75-0000-4000-8000-000000000001')
    const lists = {
      search: await read<AnimeResponse[]>(`/anime/search?q=${encodeURIComponent('лисий час')}`),
      trending: await read<AnimeResponse[]>('/anime/trending'),
      archives: streamer.archives.map(({ anime }) => anime),
    }
    const matches = Object.entries(lists).filter(([, titles]) =>
      titles.some((one) => one.id === id),
    )
    return matches.map(([name]) => name)
  }
  const path = `/admin/content-reviews/${id}`
  // Reads the current revision before every decision, as the server refuses an outdated one.
  // `change` is spread last so that a test can override a valid field.
  const decide = async (decision: string, change = {}) => {
    const { revision } = await read<ContentReviewResponse>(path)
    const reason = { rationale: 'Так надо', sources: ['https://vantik.example'] }
    return request('PUT', path, { actor_id, revision, decision, ...reason, ...change })
  }
  expect(await listsWithTitle()).toEqual(['search', 'trending', 'archives'])

  expect((await decide('restricted')).status).toBe(200)
  expect(await listsWithTitle()).toEqual([])
  expect((await request('GET', `/anime/${id}`)).status).toBe(404)

  // The restriction above has already raised the revision to at least 2, so 1 is bound to be
  // outdated.
  const stale = await decide('allowed', { revision: 1 })
  expect(await stale.json()).toHaveProperty('error.code', 'CONTENT_REVIEW_CHANGED')
  // The revision is current here, so only the foreign `actor_id` can cause the refusal.
  const foreign = await decide('allowed', { actor_id: crypto.randomUUID() })
  expect(await foreign.json()).toHaveProperty('error.code', 'CONTENT_REVIEW_OWNER_CHANGED')

  await decide('allowed')
  expect(await listsWithTitle()).toEqual(['search', 'trending', 'archives'])
})

test('hiding a title before any other request keeps rooms and user data valid', async () => {
  const { request, signIn } = testClient()
  const read = createReader({ request })
  await signIn('sova')
  const { id: actor_id } = await read<{ id: string }>('/users/me')
  for (const id of [101, 102]) {
    const path = `/admin/content-reviews/${id}`
    const { revision } = await read<ContentReviewResponse>(path)
    const reason = { rationale: 'Так надо', sources: ['https://vantik.example'] }
    await request('PUT', path, { actor_id, revision, decision: 'restricted', ...reason })
  }
  const { items } = await read<{ items: { anime_id: number }[] }>('/watch/rooms/public')
  // Without this check, an empty list would let the next expectation pass without proving
  // anything.
  expect(items.length).toBeGreaterThan(0)
  expect(items.some(({ anime_id }) => anime_id === 101)).toBe(false)
  await signIn(powerUser.username)
  expect(await read('/users/me')).toHaveProperty('username', powerUser.username)
})

test('only administrators can open the catalog’s admin pages', async () => {
  const { request, signIn } = testClient()
  await signIn('mika')
  for (const path of [
    '/admin/content-reviews/101',
    '/admin/artwork/101',
    '/admin/reports',
    '/admin/player-mappings/kodik/60101',
  ]) {
    expect((await request('GET', path)).status, path).toBe(403)
  }
})
