import { afterEach, expect, test, vi } from 'vitest'
import { loadReturnPath, parseRedirectTarget, saveReturnPath } from './sign-in-redirect'

afterEach(() => vi.unstubAllGlobals())

test.each([
  '/',
  '/feed?tab=new#top',
  '/anime/5?from=%2F%2Fhost',
  '/search?q=a//b\\c',
  '/login-help',
])('%j is a way to go on', (address) => expect(parseRedirectTarget(address)).toBe(address))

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
])('%j is not', (address) => expect(() => parseRedirectTarget(address)).toThrow(TypeError))

test('the way back is taken once, and the last one saved holds', () => {
  const kept = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
    removeItem: (key: string) => kept.delete(key),
  })
  saveReturnPath('/feed')
  saveReturnPath('/shop?item=1')
  expect(loadReturnPath('/user/anna')).toBe('/shop?item=1')
  expect(loadReturnPath('/user/anna')).toBe('/user/anna')
  expect(loadReturnPath()).toBe('/')
  saveReturnPath('/feed')
  saveReturnPath('//host')
  expect(loadReturnPath()).toBe('/')
})

test('a browser that keeps nothing leads home', () => {
  vi.stubGlobal('sessionStorage', undefined)
  saveReturnPath('/feed')
  expect(loadReturnPath()).toBe('/')
})
