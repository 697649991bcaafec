/*
 * Checks the requests that the messaging and notification functions send, using a fake API that
 * records calls. It covers the exact URLs, the rejection of invalid input before anything is sent,
 * and commands that expect an empty response.
 */
import { expect, test } from 'vitest'
import {
  fetchNotifications,
  subscribeProfileNotifications,
} from '@/social/notifications/notifications-api'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchConversationPage, markConversationRead, sendDirectMessage } from './conversations-api'
import { fetchGlobalChatMessages, sendGlobalChatMessage } from './global-chat/global-chat-api'

const quiet = { skipErrorHandler: true }
const cursor = '7d0f3c4e-0000-4000-8000-000000000001'
const api = fakeApi()

test('list requests have the expected URLs', async () => {
  // An empty object fails the validation of each list, so the calls all reject, but only after
  // their requests were recorded. That is enough to compare URLs.
  api.answer({})
  const calls = [
    fetchConversationPage('mika', undefined, quiet),
    fetchConversationPage('mika', { after_id: null, limit: 100 }, quiet),
    fetchConversationPage('а/b', { after_id: cursor, limit: 100 }, quiet),
    fetchGlobalChatMessages(undefined, quiet),
    fetchGlobalChatMessages({ limit: 20, offset: 40 }, quiet),
    fetchNotifications(undefined, quiet),
  ]
  const invalidResponse = new TypeError('Некорректный ответ социального API')
  for (const call of calls) await expect(call).rejects.toEqual(invalidResponse)
  // A null cursor is left out of the query. The name in the third call starts with a Cyrillic
  // letter, which becomes %D0%B0, and its slash becomes %2F instead of splitting the path.
  expect(api.calls.map(({ request }) => request)).toEqual([
    'GET /me/messages/conversations/mika',
    'GET /me/messages/conversations/mika?limit=100',
    `GET /me/messages/conversations/%D0%B0%2Fb?after_id=${cursor}&limit=100`,
    'GET /me/messages/global',
    'GET /me/messages/global?offset=40&limit=20',
    'GET /me/notifications',
  ])
})

test('invalid requests are not sent', async () => {
  // Each value lies just outside a limit: a page of 101 where 100 passes above, an empty text,
  // 2001 characters, a page of zero.
  const invalid: [Promise<unknown>, string][] = [
    [fetchConversationPage('mika', { limit: 101 }), 'Некорректная страница переписки'],
    [sendDirectMessage('mika', ''), 'Некорректное личное сообщение'],
    [sendGlobalChatMessage('a'.repeat(2001)), 'Некорректное сообщение общего чата'],
    [fetchGlobalChatMessages({ limit: 0 }), 'Invalid social pagination request'],
  ]
  for (const [call, problem] of invalid) await expect(call).rejects.toEqual(new TypeError(problem))
  // No request was recorded, so validation came before the network.
  expect(api.calls).toEqual([])
})

test('a command succeeds only with an empty response', async () => {
  api.answerNothing()
  await subscribeProfileNotifications('mika', quiet)
  api.answer({})
  // The body makes this a failure although the status is 200. The list below shows that the
  // request was still sent.
  await expect(markConversationRead('mika', quiet)).rejects.toMatchObject({ status: 200 })
  expect(api.calls.map(({ request, body }) => [request, body])).toEqual([
    ['POST /users/mika/notifications-subscription', undefined],
    ['POST /me/messages/conversations/mika/read', undefined],
  ])
})
