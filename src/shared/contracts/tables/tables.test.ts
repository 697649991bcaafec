/*
 * Checks trimText, the mention pattern and the audio track patterns with inputs at the edges of
 * their rules.
 */
import { expect, test } from 'vitest'
import { audioTrackNamePatterns } from './player'
import { profileRules } from './profiles'
import { trimText } from './text'

test('trims the server’s white space at both ends', () => {
  // Text of nothing but white space makes the first loop reach the end, which leaves an empty
  // string.
  expect(trimText('\u00a0\u3000')).toBe('')
  expect(trimText('\u001c \u0085лис и\u00a0кот\u2003\n')).toBe('лис и\u00a0кот')
  // U+FEFF stays, although trim() would remove it, and U+200B isn't white space.
  expect(trimText('\ufeffлис\u200b')).toBe('\ufeffлис\u200b')
})

test('finds mentions, but no email addresses', () => {
  const mentions = new RegExp(profileRules.mentionPattern, 'g')
  const text = `@bob, привет@anna (@kai_7) mail@host @ab @${'x'.repeat(25)} @bob@eve`
  expect([...text.matchAll(mentions)].map((match) => match[2])).toEqual([
    '@bob',
    '@anna',
    '@kai_7',
    '@bob',
  ])
})

// An undefined second value falls back to the name itself: no prefix is removed.
test.each([
  ['1. Многоголосый', 'Многоголосый', true],
  ['02. Многоголосый Лисий дом', 'Лисий дом', false],
  ['Дубляж. Сова', 'Сова', false],
  ['Original (jap)', 'Original (jap)', true],
  ['Люб. двухголосый закадровый / Русская (RUS)', undefined, true],
  ['Японский x2 перевод', undefined, false],
  ['日本語x2 перевод', undefined, true],
  ['Русскийx02', undefined, false],
  ['Track 3 (eng)', undefined, true],
  ['Запись лисы', undefined, false],
])('the audio track "%s" names its studio or not', (name, stripped = name, unnamed) => {
  // The number goes first, which lets "02. Многоголосый Лисий дом" lose both prefixes.
  const rest = audioTrackNamePatterns.prefixPatterns.reduce(
    (text, prefix) => text.replace(prefix, ''),
    name,
  )
  expect(rest).toBe(stripped)
  expect(audioTrackNamePatterns.unnamedPatterns.some((pattern) => pattern.test(rest))).toBe(unnamed)
})
