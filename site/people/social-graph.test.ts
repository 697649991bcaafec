import { beforeEach, expect, test } from 'vitest'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { personId } from '../seed/people'
import { testClient } from '../test-client'

let ask: ReturnType<typeof testClient>['ask']
let signIn: ReturnType<typeof testClient>['signIn']
beforeEach(() => {
  const newcomer = testClient()
  ask = newcomer.ask
  signIn = newcomer.signIn
})

const code = async (reply: Promise<Response>) => (await (await reply).json()).error.code
const usernames = async (path: string) => {
  const { items } = await (await ask('GET', path)).json()
  return items.map((item: { username?: string; follower?: { username: string } }) =>
    'username' in item ? item.username : item.follower?.username,
  )
}
async function standing(username: string) {
  const profile = (await (await ask('GET', `/users/${username}`)).json()) as PublicProfileResponse
  return profile.viewer_relationship
}

test('a private person decides who may follow and look', async () => {
  const secretive = 'chai_posle_polunochi'
  await signIn('yura_ok')
  await ask('POST', `/users/${secretive}/follow`)
  expect(await standing(secretive)).toMatchObject({
    follow_status: 'pending',
    can_view_profile_content: false,
  })
  expect(await code(ask('GET', `/users/${secretive}/followers`))).toBe('SOCIAL_GRAPH_PRIVATE')
  expect(await code(ask('GET', `/users/${secretive}/posts`))).toBe('FORBIDDEN')

  await signIn(secretive)
  expect(await usernames('/me/followers/pending?limit=1')).toEqual(['yura_ok'])
  expect((await ask('POST', '/me/followers/yura_ok/accept')).status).toBe(204)
  expect(await code(ask('DELETE', '/me/followers/yura_ok/reject'))).toBe('NOT_FOUND')

  await signIn('yura_ok')
  expect(await standing(secretive)).toMatchObject({
    follow_status: 'accepted',
    can_view_profile_content: true,
  })
  expect(await usernames(`/users/${secretive}/followers`)).toContain('yura_ok')
})

test('a block ends what was between two people, and keeps them apart', async () => {
  await signIn('mika')
  await ask('POST', '/users/rin_s/notifications-subscription')
  const unread = async () =>
    (await (await ask('GET', '/me/notifications/unread-count')).json()).count
  const known = await unread()

  await signIn('rin_s')
  expect(await standing('mika')).toMatchObject({
    follow_status: 'accepted',
    can_view_profile_content: true,
  })
  await ask('POST', '/users/mika/block')
  const post = await (
    await ask('POST', '/me/posts', { body: 'Тишина', visibility: 'public' })
  ).json()
  expect(await standing('mika')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
  expect(await usernames('/me/blocked')).toContain('mika')

  await signIn('mika')
  expect(await standing('rin_s')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
  expect(await code(ask('POST', '/users/rin_s/follow'))).toBe('FORBIDDEN')
  expect(await code(ask('GET', `/animelist/users/${personId('rin_s')}`))).toBe('FORBIDDEN')
  expect(await code(ask('GET', '/users/rin_s/posts'))).toBe('FORBIDDEN')
  expect(await code(ask('GET', `/posts/${post.id}`))).toBe('POST_NOT_FOUND')
  expect((await (await ask('GET', '/users/rin_s')).json()).bio).toBeNull()
  expect(await unread()).toBe(known)
  await ask('DELETE', '/users/rin_s/block')
  expect(await standing('rin_s')).toMatchObject({
    follow_status: 'none',
    can_view_profile_content: false,
  })
})
