import { expect, test } from 'vitest'
import { parseAuthorizationCallback } from './authorization-callback'

const code = 'aZ0_-'.padEnd(43, 'x')
const read = (query: string) => parseAuthorizationCallback(new URLSearchParams(query))

test('a sign-in returns with a code or with its failure', () => {
  expect(read(`code=${code}`)).toEqual({ code })
  expect(read('error=auth_failed')).toEqual({ error: 'auth_failed' })
})

test.each([
  [`code=${code}&code=${code}`, 'repeats a parameter'],
  ['', 'Invalid authorization callback'],
  [`code=${code}&error=auth_failed`, 'Invalid authorization callback'],
  [`code=${code}&state=1`, 'Invalid authorization callback'],
  [`code=${code}x`, 'Invalid authorization callback'],
  ['error=access_denied', 'Invalid authorization callback'],
])('%j is refused', (query, problem) => expect(() => read(query)).toThrow(problem))
