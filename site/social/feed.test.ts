/*
 * Uses the API through a test client to check that the seeded feed can be read to its end, and
 * that posts for followers stay closed to others. Each test creates its own client, and signIn
 * changes the user for the requests after it.
 */
import { expect, test } from 'vitest'
import type { PostPageResponse } from '@/shared/contracts/posts.contract'
import { testClient } from '../test-client'

test('all seeded posts and comments can be read', async () => {
  const { request, signIn } = testClient()
  const read = async (path: string) => {
    const response = await request('GET', path)
    // The path is the message of the assertion, so a failure in the loops below shows which
    // request it was.
    expect(response.status, path).toBe(200)
    return response.json()
  }
  await signIn('mika')
  // The empty string asks for the first page, without after_id; null ends the loop.
  let cursor: string | null = ''
  const texts = new Set<string>()
  while (cursor !== null) {
    const after: string = cursor && `&after_id=${cursor}`
    const page: PostPageResponse = await read(`/me/posts/feed?limit=20${after}`)
    for (const { id, is_locked, body, attachments } of page.items) {
      expect(is_locked).toBe(false)
      expect(attachments.map(({ kind }) => kind)).not.toContain('unavailable')
      texts.add(body ?? '')
      const { items } = await read(`/posts/${id}/comments`)
      for (const comment of items) await read(`/posts/${id}/comments/${comment.id}/replies`)
    }
    cursor = page.next_cursor
  }
  // More than 30 different texts can't fit on one page of 20, so this also proves that the cursor
  // was followed.
  expect(texts.size).toBeGreaterThan(30)
  await read('/me/feed?limit=50')
})

test('posts for followers are hidden from everybody else', async () => {
  const { request, signIn } = testClient()
  await signIn('nika')
  const post = { body: 'Только своим', visibility: 'followers' }
  const { id } = await (await request('POST', '/me/posts', post)).json()
  await signIn('g_polozov')
  expect((await (await request('GET', `/posts/${id}`)).json()).body).toBe(post.body)
  await signIn('oleg_kometa')
  // Reading gives others a locked post, while liking or deleting it is refused outright.
  expect((await (await request('GET', `/posts/${id}`)).json()).is_locked).toBe(true)
  expect((await request('POST', `/posts/${id}/like`)).status).toBe(403)
  expect((await request('DELETE', `/posts/${id}`)).status).toBe(403)
})
