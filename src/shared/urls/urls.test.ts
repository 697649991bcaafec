/*
 * Checks the rules for ids, years, collections, discovery lists and page numbers in URLs. Input
 * that breaks a rule must give null or undefined, not a corrected value, while permitted variants
 * of a path must lead to one canonical path. The parsers are called directly, without a router or
 * rendering.
 */
import { expect, test } from 'vitest'
import { collectionPageTexts, formatTitleCount } from '../seo/collection-texts'
import { parseCatalogId, parseCatalogYear, parseCollectionRoute } from './catalog-paths'
import { discoveryPagePath, discoveryRouteFor, parseDiscoveryPage } from './discovery-routes'

test('ids and years have only one valid spelling', () => {
  // 2147483648 is one above the largest signed 32-bit integer, which itself is still accepted
  // below.
  for (const text of ['0', '01', '+5', ' 5', '5.0', '2147483648', '', undefined]) {
    expect(parseCatalogId(text), text).toBeNull()
  }
  expect(parseCatalogId('2147483647')).toBe(2147483647)
  // `map` also passes the index, so a second parameter added to `parseCatalogYear` would receive
  // it here.
  expect(['999', '1000', '9999', '10000'].map(parseCatalogYear)).toEqual([null, 1000, 9999, null])
})

test('collection paths are case-sensitive, and may have a trailing slash', () => {
  const paths = {
    '/themes/isekai': '/themes/isekai',
    '/themes/isekai/': '/themes/isekai',
    '/themes/Isekai': undefined,
    '/years/2024': '/years/2024',
    '/years/2024/leto': '/years/2024/leto',
    '/years/2024/summer': undefined,
    '/years/0999': undefined,
    '/themes': undefined,
  }
  for (const [pathname, path] of Object.entries(paths)) {
    expect(parseCollectionRoute(pathname)?.path, pathname).toBe(path)
  }
})

test('collections have texts even without the lazily loaded introductions', () => {
  const textsOf = (path: string) => {
    const collection = parseCollectionRoute(path)
    // Undefined stands for introductions that haven't loaded. An unknown path skips the texts.
    return collection && collectionPageTexts(collection, undefined)
  }
  expect(textsOf('/years/2024/leto')).toMatchObject({
    heading: 'Аниме лета 2024',
    title: 'Аниме лета 2024: все тайтлы сезона',
    description: expect.stringContaining('Аниме летнего сезона 2024 года'),
  })
  expect(textsOf('/years/2024')?.title).toBe('Аниме 2024 года: список сериалов и фильмов')
  expect(textsOf('/themes/isekai')).toEqual({
    heading: 'Аниме про попаданцев',
    title: 'Аниме про попаданцев: лучшие сериалы и фильмы',
    description: 'Аниме про попаданцев',
  })
  // Russian plurals depend on the last two digits: 21 takes the singular like 1, but 11 doesn't.
  expect([1, 3, 11, 21].map(formatTitleCount)).toEqual([
    '1 тайтл',
    '3 тайтла',
    '11 тайтлов',
    '21 тайтл',
  ])
})

test('all spellings of a list’s path have the same query key', () => {
  const genre = discoveryRouteFor('/genre/Sci-Fi')
  // The requested page is the last element of the key, so each page number has its own cache
  // entry.
  expect(genre?.queryKey(2)).toEqual(['anime', 'genre', 'Sci-Fi', 'infinite', 24, null, 2])
  const russian = discoveryRouteFor(`/genre/${encodeURIComponent('Повседневность')}`)
  expect(russian?.path).toBe('/genre/Slice%20of%20Life')
  expect(discoveryRouteFor('/new')?.queryKey(1)).toEqual(['anime', 'new', 'infinite', 20, null, 1])
  expect(discoveryRouteFor('/years/2024/leto')?.queryKey(1)).toContain('/years/2024/leto')
  // "%E0%A4%A" ends in an incomplete escape, which `decodeURIComponent` throws for. The result
  // must still be null.
  for (const path of ['/genre/Hentai', '/genre/%E0%A4%A', '/genre', '/random', '/trending/more']) {
    expect(discoveryRouteFor(path), path).toBeNull()
  }
})

test('invalid and repeated page numbers are rejected', () => {
  // No parameter means page 1, but an empty one is invalid. 9007199254740991 is the largest safe
  // integer.
  const pages = {
    '': 1,
    '?sort=x': 1,
    '?page=2&sort=x': 2,
    '?page=9007199254740991': 9007199254740991,
    '?page=9007199254740992': null,
    '?page=2&page=3': null,
    '?page=0': null,
    '?page=02': null,
    '?page=': null,
  }
  for (const [search, page] of Object.entries(pages)) {
    expect(parseDiscoveryPage(search), search).toBe(page)
  }
  // Page 1 gets no parameter, so the first page has a single address.
  expect(discoveryPagePath('/top', 1)).toBe('/top')
  expect(discoveryPagePath('/top', 3)).toBe('/top?page=3')
})
