/*
 * Runs the follow and block rules through HTTP requests, switching between users with `signIn` to
 * see one relation from both ends. A fresh client is made before each test, and the helpers read
 * the shared `request` variable at call time, so they use the current one. Steps within a test
 * build on each other and cannot be reordered.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { personId } from '../seed/people'
import { testClient } from '../test-client'

let request: ReturnType<typeof testClient>['request']
let signIn: ReturnType<typeof testClient>['signIn']
beforeEach(() => {
  const newcomer = testClient()
  request = newcomer.request
  signIn = newcomer.signIn
})

/**
 * Takes the unawaited response so that calls can be nested in `expect`. It needs an error body: a
 * reply without `error` makes it throw.
 */
const code = async (response: Promise<Response>) => (await (await response).json()).error.code
const usernames = async (path: string) => {
  const { items } = await (await request('GET', path)).json()
  // User lists carry the username on the item itself, whereas pending requests keep it under
  // `follower`.
  return items.map((item: { username?: string; follower?: { username: string } }) =>
    'username' in item ? item.username : item.follower?.username,
  )
}
async function relationTo(username: string) {
  const profile = (await (
    await request('GET', `/users/${username}`)
  ).json()) as PublicProfileResponse
  return profile.viewer_relationship
}

test('a private account decides who can follow and view it', async () => {
  const privateUser = 'chai_posle_polunochi'
  await signIn('yura_ok')
  await request('POST', `/users/${privateUser}/follow`)
  expect(await relationTo(privateUser)).toMatchObject({
    follow_status: 'pending',
    can_view_profile_content: false,
  })
  expect(await code(request('GET', `/users/${privateUser}/followers`))).toBe('SOCIAL_GRAPH_PRIVATE')
  expect(await code(request('GET', `/users/${privateUser}/posts`))).toBe('FORBIDDEN')

  await signIn(privateUser)
  // New requests go to the front of the list, so a page of one must hold the request just made.
  expect(await usernames('/me/followers/pending?limit=1')).toEqual(['yura_ok'])
  expect((await request('POST', '/me/followers/yura_ok/accept')).status).toBe(204)
  // Accepting turned the request into a follow, so there is nothing pending left to reject.
  expect(await code(request('DELETE', '/me/followers/yura_ok/reject'))).toBe('NOT_FOUND')

  await signIn('yura_ok')
  expect(await relationTo(privateUser)).toMatchObject({
    follow_status: 'accepted',
    can_view_profile_content: true,
  })
  expect(await usernames(`/users/${privateUser}/followers`)).toContain('yura_ok')
})

test('blocking ends follows and messages in both directions', async () => {
  await signIn('mika')
  await request('POST', '/users/rin_s/notifications-subscription')
  const unread = async () =>
    (await (await request('GET', '/me/notifications/unread-count')).json()).count
  // Taken before the block and the post, so that a notification caused by either would change the
  // count.
  const known = await unread()

  await signIn('rin_s')
  // Confirms that the follow exists beforehand; otherwise the later `none` would prove nothing
  // about blocking.
  expect(await relationTo('mika')).toMatchObject({
    follow_status: 'accepted',
    can_view_profile_content: true,
  })
  await request('POST', '/users/mika/block')
  const post = await (
    await request('POST', '/me/posts', { body: 'Тишина', visibility: 'public' })
  ).json()
  expect(await relationTo('mika')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
  expect(await usernames('/me/blocked')).toContain('mika')

  await signIn('mika')
  expect(await relationTo('rin_s')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
  // Rin made the block, yet Mika is refused as well, because the route checks both directions.
  expect(await code(request('POST', '/users/rin_s/follow'))).toBe('FORBIDDEN')
  expect(await code(request('GET', `/animelist/users/${personId('rin_s')}`))).toBe('FORBIDDEN')
  expect(await code(request('GET', '/users/rin_s/posts'))).toBe('FORBIDDEN')
  // A single post is reported as missing rather than forbidden, unlike the list of posts above.
  expect(await code(request('GET', `/posts/${post.id}`))).toBe('POST_NOT_FOUND')
  // The profile itself still loads for a blocked user, with its bio withheld.
  expect((await (await request('GET', '/users/rin_s')).json()).bio).toBeNull()
  expect(await unread()).toBe(known)
  // This removes a block from Mika to Rin, which does not exist. Rin's own block stays, so the
  // profile remains closed.
  await request('DELETE', '/users/rin_s/block')
  expect(await relationTo('rin_s')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
})
