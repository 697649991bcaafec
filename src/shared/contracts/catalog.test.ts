/*
 * Runs the catalogue's query checks on values at and just past their limits, and on genres and
 * search texts that are treated differently from what one might expect.
 */
import { expect, test } from 'vitest'
import {
  validateAnimeSearchQuery,
  validateCatalogBrowseQuery,
  validateRandomAnimeQuery,
} from './catalog.contract'

test.each<[string, (value: unknown) => boolean, unknown, boolean]>([
  ['only a page number', validateCatalogBrowseQuery, { page: Number.MAX_SAFE_INTEGER }, true],
  ['a page above the largest safe integer', validateCatalogBrowseQuery, { page: 2 ** 53 }, false],
  ['50 titles per page', validateCatalogBrowseQuery, { per_page: 50 }, true],
  ['51 titles per page', validateCatalogBrowseQuery, { per_page: 51 }, false],
  ['the adult genre as a filter', validateCatalogBrowseQuery, { genres: ['Hentai'] }, true],
  ['the adult genre as a random pick', validateRandomAnimeQuery, { genre: 'Hentai' }, false],
  ['any genre as a random pick', validateRandomAnimeQuery, { genre: null }, true],
  ['a search for white space', validateAnimeSearchQuery, { q: ' \u3000\x1c\x85\n' }, false],
  ['a search for an invisible character', validateAnimeSearchQuery, { q: '\ufeff' }, true],
])('%s', (_name, check, value, passes) => expect(check(value)).toBe(passes))
