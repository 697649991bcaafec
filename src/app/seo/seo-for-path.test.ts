/*
 * Checks the metadata that URLs resolve to, and the head elements made from it. `describeUrl`
 * reduces a URL to its title and canonical path, which a table of expectations covers for fixed
 * pages, paginated lists, parameters, unusual encodings and unknown paths. The other tests cover
 * descriptions from loaded introductions, elements that must be removed, and the escaping of
 * structured data. They share one request origin, set before the tests and reset afterwards.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import * as introductions from '@/shared/contracts/tables/catalog-introductions'
import { setRequestOrigin } from '@/shared/env'
import { headElements } from '@/shared/seo/document-head'
import { seoForPath } from './seo-for-path'

/**
 * Absolute URLs in the head start with this origin; `describeUrl` strips it so that the
 * expectations stay short.
 */
const origin = 'https://vantik.example'
beforeAll(() => setRequestOrigin(origin))
afterAll(() => setRequestOrigin(''))

/** A URL's title and canonical URL, which is null if it isn't indexable. */
function describeUrl(url: string) {
  const [pathname = '', search] = url.split('?')
  // Without a query, `search` is undefined and the parameter's default applies. Otherwise the
  // question mark that `split` removed is put back.
  const seo = seoForPath(pathname, search && `?${search}`)
  // The element is listed even when its value is null, which means that it must be absent from the
  // document.
  const canonical = headElements(seo, pathname).find(({ key }) => key[1] === 'canonical')
  return [seo.title, canonical?.value?.replace(origin, '') ?? null]
}

test('every page has one canonical URL', () => {
  const top = 'Топ аниме: лучшие сериалы и фильмы по оценкам'
  const notFound = 'Страница не найдена'
  const heading = 'Аниме в жанре «Фантастика»: лучшие сериалы и фильмы'
  // Each value is the title and the canonical path. `/top?page=1` shares the canonical URL of
  // `/top`, whereas page 2 has its own. A page number of 0 or a repeated one makes the page not
  // found, and a malformed escape such as `%E0%A4%A` is kept as text instead of throwing.
  const expectations: Record<string, [string | null, string | null]> = {
    '/': [null, '/'],
    '/about/': ['О проекте Vantik', '/about'],
    '/terms': ['Пользовательское соглашение', '/terms'],
    '/frame-search': ['Найти аниме по кадру и скриншоту', '/frame-search'],
    '/top?page=1': [top, '/top'],
    '/top?page=2': [`${top} — страница 2`, '/top?page=2'],
    '/top?page=0': [notFound, null],
    '/top?page=2&page=3': [notFound, null],
    '/genre/Sci-Fi': [heading, '/genre/Sci-Fi'],
    [`/genre/${encodeURIComponent('Фантастика')}`]: [heading, '/genre/Sci-Fi'],
    '/genre/%D0%AF': ['Жанр: Я', null],
    '/genre/%E0%A4%A': ['Жанр: %E0%A4%A', null],
    '/themes/nothing': [notFound, null],
    '/anime/5': ['Аниме', '/anime/5'],
    '/anime/05': ['Аниме', null],
    '/games/hollow-reaver': [
      'Hollow Reaver — игра «Наследники пепельной луны»',
      '/games/hollow-reaver',
    ],
    '/games/other': [notFound, null],
    // Mail clients percent-encode more than necessary.
    '/new%2Depisodes': ['Новые серии аниме', '/new-episodes'],
    '/%67enre/%53ci-Fi': [heading, '/genre/Sci-Fi'],
    '/%79ears/2024/leto': ['Аниме лета 2024: все тайтлы сезона', '/years/2024/leto'],
    '/auth%2Fcallback': [notFound, null],
    '/user/mika': ['@mika', null],
    '/messages/mika': ['Чат с @mika', null],
    '/admin': [notFound, null],
    '/nowhere': [notFound, null],
    '//foo:bar': [notFound, null],
  }
  for (const [url, expected] of Object.entries(expectations)) {
    // The URL is passed as the message, so that a failure names the entry of the table.
    expect(describeUrl(url), url).toEqual(expected)
  }
  // The table expects the same path to be not found, because there the audience defaults to the
  // public.
  expect(seoForPath('/admin', '', 'administrator').title).toBe('Панель администратора')
})

test('genres and themes are described by their introductions once these are loaded', () => {
  // Passes the introductions explicitly; without them a genre's description would be just its
  // heading.
  const describe = (path: string) => seoForPath(path, '', 'public', introductions).description
  expect(describe('/genre/Comedy')).toBe(introductions.genreIntroductions.Comedy)
  expect(describe('/themes/isekai')).toBe(introductions.themeIntroductions.isekai)
})

test('the document head describes the page, and removes what other pages have set', () => {
  // Indexes the elements by the second part of their key, such as `og:title` or `page`. Null
  // values are kept, since they tell the browser which elements to remove.
  const head = (path: string) =>
    Object.fromEntries(
      headElements(seoForPath(path), path).map(({ key, value }) => [key[1], value]),
    )
  expect(head('/')).toMatchObject({
    'og:title': 'Vantik — аниме онлайн, подборки и новые серии',
    'og:image': `${origin}/social-preview.png`,
    'og:image:width': '1200',
    'twitter:card': 'summary_large_image',
    website: expect.stringContaining('"@type":"Organization"'),
    page: null,
  })
  // The nulls matter when navigating from the home page: its image width and website record would
  // otherwise remain in the head.
  expect(head('/games/hollow-reaver')).toMatchObject({
    'og:image:width': null,
    'twitter:card': 'summary',
    website: null,
    page: expect.stringContaining('{"@type":"Person","name":"Торвик"}'),
  })
  // The value is a JSON array of records, whose order is checked too.
  const about = JSON.parse(head('/about')['page'] ?? '')
  expect(about.map((record: { '@type': string }) => record['@type'])).toEqual([
    'Organization',
    'WebSite',
    'AboutPage',
    'BreadcrumbList',
  ])
  // A path that starts with two slashes isn't taken for another host.
  expect(head('//foo:bar')['og:url']).toBe(`${origin}/foo:bar`)
  // A title that would end the script element early if it reached the markup unchanged.
  const closing = { title: '</script>', description: '', indexable: true }
  const data = headElements(
    { ...closing, structuredData: () => [{ name: closing.title }] },
    '/',
  ).find(({ key }) => key[1] === 'page')
  expect(data?.value).toBe('[{"name":"\\u003c/script>"}]')
})
