/*
 * Checks which redirect targets are accepted, and how a return path behaves between saving and
 * loading. Accepted paths come back unchanged, rejected ones throw. Storage is replaced with a
 * stub, which the hook below removes after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { loadReturnPath, parseRedirectTarget, saveReturnPath } from './sign-in-redirect'

afterEach(() => vi.unstubAllGlobals())

test.each([
  '/',
  '/feed?tab=new#top',
  '/anime/5?from=%2F%2Fhost',
  '/search?q=a//b\\c',
  '/login-help',
])('%j is a valid redirect', (path) => expect(parseRedirectTarget(path)).toBe(path))

// "/%6Cogin" is caught because paths are decoded before matching: "%6C" is "l". "/a/..//host" is
// caught because the URL parser resolves it to "//host".
test.each([
  '',
  'feed',
  'https://host/',
  'javascript:alert(1)',
  '//host',
  '/\\host',
  '/\t/host',
  '/feed\n',
  '/.//host',
  '/a/..//host',
  '/login?redirect=%2F',
  '/Login//',
  '/%6Cogin',
  '/auth/callback',
  '/setup-profile',
])('%j is an invalid redirect', (path) =>
  expect(() => parseRedirectTarget(path)).toThrow(TypeError),
)

test('the last saved return path is used once', () => {
  const items = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => items.set(key, value),
    removeItem: (key: string) => items.delete(key),
  })
  saveReturnPath('/feed')
  saveReturnPath('/shop?item=1')
  expect(loadReturnPath('/user/anna')).toBe('/shop?item=1')
  expect(loadReturnPath('/user/anna')).toBe('/user/anna')
  expect(loadReturnPath()).toBe('/')
  saveReturnPath('/feed')
  // Saving clears "/feed" before the validation throws, so the older path doesn't survive either.
  saveReturnPath('//host')
  expect(loadReturnPath()).toBe('/')
})

test('with blocked storage the return path is the home page', () => {
  vi.stubGlobal('sessionStorage', undefined)
  saveReturnPath('/feed')
  expect(loadReturnPath()).toBe('/')
})
