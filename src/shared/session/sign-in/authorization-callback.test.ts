/*
 * Covers the two accepted shapes, a lone code or a known error, and the queries that must throw.
 */
import { expect, test } from 'vitest'
import { parseAuthorizationCallback } from './authorization-callback'

/**
 * Five characters padded to 43. The extra `x` in a case below makes 44, which is rejected.
 */
const code = 'aZ0_-'.padEnd(43, 'x')
const parse = (query: string) => parseAuthorizationCallback(new URLSearchParams(query))

test('accepts a code or an error', () => {
  expect(parse(`code=${code}`)).toEqual({ code })
  expect(parse('error=auth_failed')).toEqual({ error: 'auth_failed' })
})

test.each([
  [`code=${code}&code=${code}`, 'repeats a parameter'],
  ['', 'Invalid authorization callback'],
  [`code=${code}&error=auth_failed`, 'Invalid authorization callback'],
  [`code=${code}&state=1`, 'Invalid authorization callback'],
  [`code=${code}x`, 'Invalid authorization callback'],
  ['error=access_denied', 'Invalid authorization callback'],
])('%j is rejected', (query, message) => expect(() => parse(query)).toThrow(message))
