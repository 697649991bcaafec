/*
 * Tests messaging through the API: the order of conversations, unread counts, paging, refusals and
 * mentions. A test often signs in as one user to write and then as another on the same client, so
 * that it sees both sides of the same data. Every test gets a new client, so messages sent in one
 * don't affect the next.
 */
import { beforeEach, expect, test } from 'vitest'
import type { ConversationListResponse } from '@/shared/contracts/messaging.contract'
import type { NotificationListResponse } from '@/shared/contracts/notifications.contract'
import { testClient } from '../test-client'

/**
 * Replaced before each test. The helpers below look the variables up when they are called, so they
 * use the client of the running test.
 */
let request: ReturnType<typeof testClient>['request']
let signIn: ReturnType<typeof testClient>['signIn']
beforeEach(() => {
  const newcomer = testClient()
  request = newcomer.request
  signIn = newcomer.signIn
})

/**
 * The type is only asserted, and the status isn't checked.
 */
const read = async <Reply>(path: string) => (await (await request('GET', path)).json()) as Reply
const code = async (response: Promise<Response>) => (await (await response).json()).error.code
const notificationsOf = async () => {
  const { items } = await read<NotificationListResponse>('/me/notifications')
  return items
}

test('a new message moves the conversation to the top and is unread until its recipient opens it', async () => {
  // Only the first item matters, as the conversation with the newest message has to be there.
  const first = async () => {
    const { items } = await read<ConversationListResponse>('/me/messages/conversations')
    return items[0]
  }
  const conversation = (username: string, body: string, unread_count: number) => ({
    partner: { username },
    last_message: { body },
    unread_count,
  })
  await signIn('mika')
  await request('POST', '/users/nika/messages', { body: ' Диплом? ' })
  await request('POST', '/users/nika/messages', { body: 'Ника!' })
  // The sender's own messages don't count as unread for them, hence 0 here and 2 for the recipient
  // below.
  expect(await first()).toMatchObject(conversation('nika', 'Ника!', 0))

  await signIn('nika')
  expect(await first()).toMatchObject(conversation('mika', 'Ника!', 2))
  // The array has to match in length too, so two messages from one user must leave a single
  // notification.
  expect(await notificationsOf()).toMatchObject([
    { type: 'direct_message', actor_username: 'mika', is_read: false },
  ])
  await request('POST', '/me/messages/conversations/mika/read')
  expect(await first()).toMatchObject(conversation('mika', 'Ника!', 0))
  // Opening the conversation clears the notification as well as the unread count.
  expect(await notificationsOf()).toEqual([])
})

test('a long conversation is paginated back to its first message', async () => {
  await signIn('mika')
  const ids: string[] = []
  for (let cursor: string | null = ''; cursor !== null; ) {
    const query: string = cursor && `&after_id=${cursor}`
    const page = await read<{ items: { id: string }[]; next_cursor: string | null }>(
      `/me/messages/conversations/aya_aya?limit=100${query}`,
    )
    // Pages go back in time, but each is in chronological order, so an older page belongs in front
    // of those already read.
    ids.unshift(...page.items.map(({ id }) => id))
    cursor = page.next_cursor
  }
  // With 100 messages a page, more than 200 take at least three pages. The next line fails if two
  // pages overlap.
  expect(ids.length).toBeGreaterThan(200)
  expect(new Set(ids).size).toBe(ids.length)
})

test('a message that isn’t allowed is refused with the reason', async () => {
  await signIn('mika')
  const write = (username: string) =>
    request('POST', `/users/${username}/messages`, { body: 'Привет' })
  expect(await code(write('mika'))).toBe('DIRECT_MESSAGE_SELF_SEND')
  expect(await code(write('yura_ok'))).toBe('DIRECT_MESSAGE_FOLLOW_REQUIRED')
  expect(await code(write('dver_na_zamke'))).toBe('DIRECT_MESSAGE_FORBIDDEN')
  // A user who can't be written to can still have a readable conversation.
  expect((await request('GET', '/me/messages/conversations/dver_na_zamke')).status).toBe(200)
  // A block closes a conversation only if it has no messages, which is the case here.
  const unread = request('GET', '/me/messages/conversations/final_rasskazhu')
  expect(await code(unread)).toBe('DIRECT_MESSAGE_CONVERSATION_BLOCKED')
})

test('a mention in the global chat sends a notification', async () => {
  await signIn('mika')
  // Both spellings mean the same user, who should get one notification.
  await request('POST', '/me/messages/global', { body: '@Nika и @nika, вы тут?' })
  // The repeated message is refused before its mentions are handled, so it adds no second
  // notification.
  const again = request('POST', '/me/messages/global', { body: '@Nika и @nika, вы тут?' })
  expect(await code(again)).toBe('RATE_LIMITED_DUPLICATE')
  await signIn('nika')
  expect(await notificationsOf()).toMatchObject([
    { type: 'global_mention', actor_username: 'mika', is_read: false },
  ])
})
