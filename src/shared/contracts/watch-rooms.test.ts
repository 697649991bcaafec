/*
 * Checks three validators of the watch room contract: the one for a whole room, the one for
 * commands from a client and the one for events from the server. Valid base objects are built
 * once, and each table row spreads a small change over one of them, so that a failure points to
 * that change. A row passes only if its third element is `true`; leaving it out means that the
 * value must be rejected.
 */
import { expect, test } from 'vitest'
import { sampleParticipant, sampleRoom, sampleRoomState } from './watch-room-sample'
import { isWatchRoom, validateWatchCommand, validateWatchServerEvent } from './watch-rooms.contract'

/**
 * The source id is the provider's prefix and 64 hexadecimal digits, `0a` repeated 32 times. Season
 * and episode are strings, so an episode such as `1a` is valid.
 */
const selection = {
  source_id: `kodik:${'0a'.repeat(32)}`,
  season_number: '1',
  episode_number: '1a',
}
/**
 * The values are unusual but valid, and the row without changes relies on that. The revision of 2
 * ** 40 doesn't fit in 32 bits.
 */
const state = sampleRoomState({
  playback_intent_playing: true,
  selection,
  timeline_revision: 2 ** 40,
  buffering_user_ids: ['somebody else'],
  playback_rate: 0.75,
})
const mika = sampleParticipant
/**
 * The same participant is listed twice, and the room must still pass: duplicates aren't rejected.
 */
const room = sampleRoom({ creator_id: 'gone', participants: [mika, mika], state })

// Changes replace whole top-level fields. A row that changes something inside `state` has to
// spread `state` again, or it would fail for the fields it lost.
test.each<[string, object, true?]>([
  ['whose host has left', {}, true],
  ['for five people', { max_participants: 5 }],
  ['with a shorter chat history', { chat_history_limit: 499 }],
  ['without participants', { participants: [] }],
  ['with seven people', { participants: Array(7).fill(mika) }],
  ['with an avatar frame', { participants: [{ ...mika, avatar_frame: null }] }],
  ['without `anime_title`', { anime_title: undefined }],
  ['with an empty invitation', { invite_token: '' }],
  ['without an episode', { state: { ...state, selection: null } }, true],
  ['at a negative position', { state: { ...state, current_time_seconds: -0.001 } }],
  ['at an unsupported playback rate', { state: { ...state, playback_rate: 1.75 } }],
  [
    'whose source ends in a line break',
    { state: { ...state, selection: { ...selection, source_id: `${selection.source_id}\n` } } },
  ],
])('a room %s', (_name, change, passes = undefined) =>
  expect(isWatchRoom({ ...room, ...change })).toBe(passes === true),
)

/**
 * The id has upper-case hexadecimal digits, and 0 is a valid expected version: the rows that must
 * pass depend on both.
 */
const commandFields = { command_id: 'F47AC10B-58CC-4372-A567-0E02B2C3D479', expected_version: 0 }
const playback = {
  type: 'playback',
  ...commandFields,
  selection,
  current_time_seconds: 0,
  is_playing: true,
  playback_rate: 2,
}
/**
 * A `source_token` of null changes the provider without naming a source. An empty string doesn't
 * mean the same and is rejected.
 */
const source = {
  type: 'select_source',
  ...commandFields,
  provider: 'kodik',
  source_token: null,
  current_time_seconds: 0,
  is_playing: false,
  playback_rate: 1,
}
/**
 * Has no `body`, so each row must add its own.
 */
const message = { type: 'chat_message', message_id: commandFields.command_id }

// The length limit counts characters, not UTF-16 units: 2000 fox emoji have a `length` of 4000 and
// pass, while 2001 Cyrillic letters fail.
test.each<[string, object, true?]>([
  ['a new position', playback, true],
  ['a position without an episode', { ...playback, selection: null }],
  ['an invalid command id', { ...playback, command_id: 'a' }],
  ['a change of only the provider', source, true],
  ['a source and a selection', { ...source, selection }],
  ['an empty token', { ...source, source_token: '' }],
  ['2000 emoji', { ...message, body: '🦊'.repeat(2000) }, true],
  ['2001 letters', { ...message, body: 'я'.repeat(2001) }],
  ['an empty message', { ...message, body: '' }],
])('client command: %s', (_name, command, passes = undefined) =>
  expect(validateWatchCommand(command)).toBe(passes === true),
)

/**
 * Unlike the id in a client's command, `command_id` needn't be a UUID here. The nullable fields
 * must be present as null; undefined is rejected.
 */
const error = {
  type: 'error',
  code: 'WATCH_ROOM_FULL',
  message: '',
  message_id: null,
  retry_after_seconds: null,
  command_id: 'any name',
}

// A connected count of 6 passes and 7 fails.
test.each<[string, object, true?]>([
  [
    'the result of a command',
    { type: 'command_result', command_id: 'a', status: 'applied', room },
    true,
  ],
  [
    'a result with an unknown status',
    { type: 'command_result', command_id: 'a', status: 'late', room },
  ],
  ['seven connected users', { type: 'connected_count', connected_count: 7 }],
  ['a joined user', { type: 'user_joined', user: mika, connected_count: 6 }, true],
  [
    'a joined user with an additional id',
    { type: 'user_joined', user_id: 'mika', user: mika, connected_count: 6 },
  ],
  ['a left user without an id', { type: 'user_left', user: mika, connected_count: 0 }],
  ['an error', error, true],
  ['an error without a nullable field', { ...error, retry_after_seconds: undefined }],
  ['an error with an unknown code', { ...error, code: 'TEAPOT' }],
  [
    'a message without its time zone',
    {
      type: 'chat_message',
      message_id: 'a',
      sender_id: 'mika',
      sender: mika,
      body: 'а',
      timestamp: '2026-03-01T20:30:00',
    },
  ],
])('server event: %s', (_name, event, passes = undefined) =>
  expect(validateWatchServerEvent(event)).toBe(passes === true),
)
