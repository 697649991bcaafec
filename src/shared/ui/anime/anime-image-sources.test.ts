/*
 * Checks which src and srcSet are built for images of the two supported hosts, and that other URLs
 * come back untouched. The request origin is set first, because the expected URLs start with it.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { setRequestOrigin } from '@/shared/env'
import { resolveAnimeImage } from './anime-image-sources'

const origin = 'https://vantik.example'
beforeAll(() => setRequestOrigin(origin))

const tmdb = (size: string) => `${origin}/t/p/${size}/aB3.jpg`
const cover = `${origin}/file/anilistcdn/media/anime/cover/large/bx1-Ab_2.jpg`

test('an image of known size has every smaller width, then the original', () => {
  const srcSet = (width: number, variant?: 'backdrop') =>
    resolveAnimeImage(tmdb('w500'), { dimensions: { width, height: 900 }, variant }).srcSet
  // Every entry ends with a separator, because the original always follows.
  const list = (...widths: number[]) =>
    widths.map((width) => `${tmdb(`w${width}`)} ${width}w, `).join('')
  expect(srcSet(600)).toBe(`${list(92, 154, 185, 342, 500)}${tmdb('original')} 600w`)
  expect(srcSet(780, 'backdrop')).toBe(`${list(300)}${tmdb('original')} 780w`)
  // The comparison is strict: 92 isn't smaller than 92, so only the original remains.
  expect(srcSet(92)).toBe(`${tmdb('original')} 92w`)
  // A path without a host is made absolute first, so it gives the same list as the full URL.
  const ofThisSite = resolveAnimeImage('/t/p/w342/aB3.jpg', {
    dimensions: { width: 92, height: 9 },
  })
  expect(ofThisSite.srcSet).toBe(srcSet(92))
})

test('the configured image host may end with a slash', () => {
  // Takes effect although the module is already loaded, because the origin is read on each call.
  vi.stubEnv('VITE_TMDB_IMAGE_ORIGIN', 'https://pictures.example/')
  const picture = 'https://pictures.example/t/p/w500/aB3.jpg'
  const { srcSet } = resolveAnimeImage(picture, { dimensions: { width: 100, height: 150 } })
  expect(srcSet).toMatch('https://pictures.example/t/p/w92/aB3.jpg 92w')
  vi.unstubAllEnvs()
})

test('an image of unknown size keeps the width in its URL', () => {
  expect(resolveAnimeImage(tmdb('w500'))).toEqual({ src: tmdb('w500') })
  expect(resolveAnimeImage(tmdb('w500'), { nativeWhenUnknown: true })).toEqual({
    src: tmdb('original'),
  })
})

test('only images of the catalogue’s database are proxied by the site', () => {
  const dimensions = { width: 600, height: 900 }
  const proxied = `${origin}/anime-images/v1/cover/large/bx1-Ab_2.jpg`
  expect(resolveAnimeImage(cover, { dimensions })).toEqual({ src: proxied })

  // Each URL misses a pattern or an origin by one detail, such as a query, a dot in the name or
  // another scheme. The newline counts too, as "$" without the m flag matches only at the very
  // end.
  for (const url of [
    `${cover}?v=2`,
    cover.replace('bx1', 'bx.1'),
    cover.replace('large', 'huge'),
    cover.replace('/file', '/File'),
    `${cover}\n`,
    `${tmdb('w500')}#full`,
    tmdb('w500').replace('https', 'http'),
    tmdb('h500'),
    'https://elsewhere.example/poster.jpg',
  ]) {
    expect(resolveAnimeImage(url, { dimensions }), url).toEqual({ src: url })
  }
})
