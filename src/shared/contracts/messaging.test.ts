/*
 * These table-driven tests feed values to the messaging and notification validators and compare
 * the answers with the expected ones. The fixtures below are valid objects, and rejected values
 * are often a fixture with one field changed, so that a failure points at one rule. A table row
 * holds a label, a validator, the values it must accept and those it must reject, and one shared
 * callback runs the rows.
 */
import { expect, test } from 'vitest'
import type { Check } from './check'
import {
  validateConversationList,
  validateConversationPageRequest,
  validateGlobalChatPageRequest,
  validateMessageCreateRequest,
} from './messaging.contract'
import {
  validateNotification,
  validateNotificationList,
  validateSocialPaginationRequest,
} from './notifications.contract'

/**
 * Written in upper case, so the accepted rows also show that a UUID may have capital hex digits.
 */
const id = '7D0F3C4E-0000-4000-8000-000000000001'
const partner = { id, username: null, name: null, avatar: null, name_color: null, badges: [] }
/**
 * Takes permitted but unusual forms: a URN prefix on the id, an empty body and a time with an
 * offset instead of `Z`.
 */
const last_message = {
  id: `urn:uuid:${id}`,
  sender_id: id,
  sender_username: 'mika',
  sender_name: null,
  sender_avatar: null,
  sender_name_color: 'secret_05',
  body: '',
  is_read: false,
  created_at: '2026-03-01T00:00:01+03:00',
}
const conversation = { partner, last_message, unread_count: 0 }
/**
 * Puts an unchanged conversation first, so a validator that looks at the first item alone would
 * miss the changed one.
 */
const conversations = (changes: object) => ({
  items: [conversation, { ...conversation, ...changes }],
})

const nothing = { post_id: null, message_id: null, room_id: null, anime_id: null }
const follower = {
  id,
  actor_username: null,
  actor_name: null,
  actor_avatar: null,
  is_read: false,
  created_at: '2026-03-01T00:00:01Z',
  type: 'new_follower',
  ...nothing,
}
/**
 * Drops the key itself. The row expects a failure, so an unused id must be sent as null and can't
 * be left out.
 */
const { post_id: _, ...withoutPost } = follower
const direct = { ...follower, type: 'direct_message', message_id: id }
const watch = { ...follower, type: 'watch_mention', message_id: id, room_id: id, anime_id: 1 }
const post = { ...follower, type: 'profile_post_created', post_id: id }

// A fox takes two UTF-16 units, so 2000 of them have a `length` of 4000 and still pass: the limit
// counts characters as people see them, not `length`.
test.each<[string, Check<unknown>, unknown[], unknown[]]>([
  [
    'the conversation list',
    validateConversationList,
    [{ items: [] }, conversations({ unread_count: 12_345 })],
    [
      conversations({ last_message: null }),
      conversations({ unread_count: -1 }),
      conversations({ unread_count: 1.5 }),
      conversations({ last_message: { ...last_message, created_at: '2026-03-01T00:00:01' } }),
      conversations({ last_message: { ...last_message, edited: false } }),
    ],
  ],
  [
    'a conversation page request',
    validateConversationPageRequest,
    [{}, { after_id: null }, { limit: 100 }],
    [{ limit: 0 }, { limit: 101 }, { limit: 50.5 }, { after_id: '' }, { page: 1 }],
  ],
  [
    'a new message',
    validateMessageCreateRequest,
    [{ body: '🦊'.repeat(2000) }, { body: '  ' }],
    [{ body: '🦊'.repeat(2001) }, { body: '' }],
  ],
  [
    'a global chat request',
    validateGlobalChatPageRequest,
    [{}, { limit: 200, offset: 0 }],
    [{ limit: 201 }, { offset: 2 ** 53 }],
  ],
  [
    'a notification',
    validateNotification,
    [follower, direct, watch, post],
    [
      withoutPost,
      { ...follower, message_id: id },
      { ...direct, room_id: id },
      { ...watch, anime_id: 0 },
      { ...watch, room_id: null },
      { ...post, post_id: null },
      { ...follower, type: 'liked' },
    ],
  ],
  [
    'the list of notifications',
    validateNotificationList,
    [{ items: [], unread_count: 0 }],
    [{ items: [] }, { items: [], unread_count: -1 }, { items: [{}], unread_count: 0 }, [], null],
  ],
  [
    'a pagination request',
    validateSocialPaginationRequest,
    [{}, { limit: 100, offset: 2 ** 53 - 1 }],
    [{ limit: 0 }, { limit: 101 }, { limit: 2.5 }, { offset: -1 }, { page: 1 }],
  ],
])('%s', (_name, isValid, valid, invalid) => {
  // The JSON text becomes the assertion message and shows which value of the row failed.
  for (const value of valid) expect(isValid(value), JSON.stringify(value)).toBe(true)
  for (const value of invalid) expect(isValid(value), JSON.stringify(value)).toBe(false)
})
