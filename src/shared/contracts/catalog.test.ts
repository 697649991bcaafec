import { expect, test } from 'vitest'
import {
  validateAnimeSearchQuery,
  validateCatalogBrowseQuery,
  validateRandomAnimeQuery,
} from './catalog.contract'

test.each<[string, (value: unknown) => boolean, unknown, boolean]>([
  ['a page number alone', validateCatalogBrowseQuery, { page: Number.MAX_SAFE_INTEGER }, true],
  ['a page beyond the safe integers', validateCatalogBrowseQuery, { page: 2 ** 53 }, false],
  ['fifty titles a page', validateCatalogBrowseQuery, { per_page: 50 }, true],
  ['fifty-one', validateCatalogBrowseQuery, { per_page: 51 }, false],
  ['the adult genre as a filter', validateCatalogBrowseQuery, { genres: ['Hentai'] }, true],
  ['the adult genre as a random pick', validateRandomAnimeQuery, { genre: 'Hentai' }, false],
  ['any genre as a random pick', validateRandomAnimeQuery, { genre: null }, true],
  ['a search for white space', validateAnimeSearchQuery, { q: ' \u3000\x1c\x85\n' }, false],
  [
    'a search for a character that only looks empty',
    validateAnimeSearchQuery,
    { q: '\ufeff' },
    true,
  ],
])('%s', (_name, check, value, passes) => expect(check(value)).toBe(passes))
