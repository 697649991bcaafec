/*
 * Checks how image URLs turn into `src` and `srcSet`, and how `object-fit` changes the width that
 * counts. The site's own images come from the manifest in `virtual:site-images`, so a logo of
 * another size changes the expected numbers. Origin and platform are global state, which the tests
 * set before they resolve a URL.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { setRequestOrigin } from '@/shared/env'
import { manifestImageSources, uploadedImageIdentity, uploadedImageSources } from './image-sources'
import { renderedWidth } from './use-rendered-image-width'

afterEach(() => {
  setRequestOrigin('')
  vi.unstubAllGlobals()
})

/**
 * Turns `a 64w, b 400w` into `[['a', '64w'], ['b', '400w']]`.
 */
const candidates = (srcSet = '') => srcSet.split(', ').map((item) => item.split(' '))

test('the site’s own images have every width up to the original’s', () => {
  const logo = manifestImageSources('/brand/logo.png')
  const available = candidates(logo?.sources?.srcSet)
  expect(available.map(([, width]) => width)).toEqual([
    '32w',
    '64w',
    '128w',
    '256w',
    '512w',
    '1024w',
    '1479w',
  ])
  // The digits are the content hash, the recipe and the width as four hex digits: 1479 ends in
  // `05c7`. Only the full-size logo is a PNG.
  for (const [url] of available) expect(url).toMatch(/^\/assets\/images\/[0-9a-f]{64}\.(webp|png)$/)
  expect(new Set(available.map(([url]) => url)).size).toBe(7)
  expect(logo).toMatchObject({ sources: { src: available[0]?.[0] }, aspectRatio: 1479 / 1721 })
  // The manifest is keyed by path, so even a full URL of the same picture isn't found.
  expect(manifestImageSources('https://vantik.example/brand/logo.png')).toBeNull()
  // A plain object would find `constructor` on its prototype; a `Map` doesn't.
  expect(manifestImageSources('constructor')).toBeNull()
})

test('the mobile app loads images that aren’t bundled from the site', () => {
  setRequestOrigin('https://vantik.example')
  vi.stubGlobal('androidBridge', {})
  const source = (path: string) => manifestImageSources(path)?.sources?.src
  // The directory of the original path decides this, since the hashed URL no longer shows it.
  expect(source('/genre-covers/action.jpg')).toMatch(/^https:\/\/vantik\.example\/assets\/images\//)
  expect(source('/brand/logo.png')).toMatch(/^\/assets\/images\//)
})

test('only uploaded images on the API’s host are recognised', () => {
  setRequestOrigin('https://vantik.example')
  const id = '0f8fad5b-d9cb-469f-a165-70867728950e'
  const uploads = 'https://vantik.example/api/v1/profile-cosmetics'
  expect(uploadedImageIdentity(`${uploads}/${id}.webp`)).toBe(id)
  // Host, lower-case id, extension and the end of the URL must all match, so a query string is
  // enough for null.
  for (const url of [
    undefined,
    `${uploads}/${id.toUpperCase()}.webp`,
    `${uploads}/${id}.png`,
    `${uploads}/${id}.webp?v=2`,
    `https://elsewhere.example/api/v1/profile-cosmetics/${id}.webp`,
  ]) {
    expect(uploadedImageIdentity(url), url).toBeNull()
  }

  const variants = [
    { width: 64, url: '/a.webp' },
    { width: 400, url: '/b.webp' },
  ]
  const { sources } = uploadedImageSources({ width: 400, height: 200, variants })
  expect(sources).toEqual({
    src: 'https://vantik.example/a.webp',
    srcSet: 'https://vantik.example/a.webp 64w, https://vantik.example/b.webp 400w',
  })
  // With a single width the browser has nothing to choose from, so `srcSet` is left out.
  const one = uploadedImageSources({ width: 64, height: 64, variants: variants.slice(0, 1) })
  expect(one.sources).toEqual({ src: 'https://vantik.example/a.webp' })
})

test('the rendered width depends on object-fit', () => {
  const box = { width: 100, height: 100 }
  expect(renderedWidth(box, 2, 'cover')).toBe(200)
  expect(renderedWidth(box, 2, 'contain')).toBe(100)
  expect(renderedWidth(box, 0.5, 'cover')).toBe(100)
  // At ratio 0.5 a height of 100 allows a width of only 50, and the box keeps empty sides.
  expect(renderedWidth(box, 0.5, 'scale-down')).toBe(50)
  expect(renderedWidth(box, 2, 'fill')).toBe(100)
})
