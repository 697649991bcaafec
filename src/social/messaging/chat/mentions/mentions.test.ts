/*
 * Pins down which texts count as mentions, whom they address and when a half-typed one is
 * recognised at the caret.
 */
import { expect, test } from 'vitest'
import { mentionQueryAt, mentionsUser, parseMentions } from './mentions'

const longest = 'a'.repeat(24)

// A name that is too long yields nothing instead of its first 24 characters. An "@" directly after
// a Latin name starts no mention, while one after a Cyrillic letter does.
test.each([
  ['@mika, глянь', ['mika']],
  ['(@mika) и .@Rin_S', ['mika', 'Rin_S']],
  ['@ab', []],
  [`@${longest}`, [longest]],
  [`@${longest}a`, []],
  ['почта mika@example', []],
  ['почта@mika', ['mika']],
  ['@mika_ @mika2', ['mika_', 'mika2']],
  ['@mika@rin_s', ['mika']],
  ['@mika @rin_s,@nika', ['mika', 'rin_s', 'nika']],
  ['@mikaй', ['mika']],
])('%s mentions %j', (body, usernames) => {
  const found = parseMentions(body)
  expect(found.map(({ username }) => username)).toEqual(usernames)
  expect(found.map(({ start, end }) => body.slice(start, end))).toEqual(
    usernames.map((username) => `@${username}`),
  )
})

test('mentions are case-insensitive, and need a username', () => {
  expect(mentionsUser('ну что, @MIKA?', 'mika')).toBe(true)
  expect(mentionsUser('ну что, @mika_?', 'mika')).toBe(false)
  expect(mentionsUser('@mika', null)).toBe(false)
})

test.each([
  ['@', 1, { start: 0, query: '' }],
  ['да @Bo', 6, { start: 3, query: 'bo' }],
  ['да\n@bo и ещё', 6, { start: 3, query: 'bo' }],
  ['да @bobby', 6, { start: 3, query: 'bo' }],
  ['да @bo ', 7, null],
  ['a@', 2, null],
  [',@', 2, null],
])('%j with the caret at %i has the mention query %j', (text, caret, query) => {
  expect(mentionQueryAt(text, caret)).toEqual(query)
})
