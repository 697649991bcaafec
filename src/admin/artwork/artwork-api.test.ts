/*
 * Tests the artwork requests and the contract checks around them against a fake API that records
 * calls. They cover three things: how filters become a URL, which data the checks accept, and that
 * invalid input is refused before anything is sent.
 */
import { expect, test } from 'vitest'
import {
  isArtworkBindingRequest,
  isArtworkEntryPage,
} from '@/shared/contracts/admin-artwork.contract'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import {
  fetchArtworkEntries,
  fetchArtworkEntry,
  fetchArtworkPreview,
  saveArtworkSelection,
} from './artwork-api'

/**
 * Shared by the tests, whose exact call counts rely on the record being empty when each one
 * starts.
 */
const api = fakeApi()

const { signal } = new AbortController()
const catalog = { posters: [], banners: [], default_poster: null, default_banner: null }
/**
 * Its id has to match the one requested in the test of a single entry below.
 */
const entry = {
  anime_id: 21,
  title: null,
  status: 'pending',
  revision: 0,
  manual_mapping: false,
  selection: null,
  catalog,
  source_image: null,
  source_banner: null,
  checked_at: null,
  expires_at: null,
}
/**
 * Null filters are left out of the URL, while an empty `q` is still sent.
 */
const everything = { after_id: 0, limit: 50, q: '', anime_id: null, status: null }
const film = { media_type: 'movie' as const, tmdb_id: 101, season_number: null }
/**
 * Season 0 is a real season, so code must compare with null. A truthiness check would drop it.
 */
const season = { media_type: 'tv' as const, tmdb_id: 202, season_number: 0 }

test('a list is requested with the filters that are set', async () => {
  api.answer({ items: [entry], next_cursor: 21 })
  await fetchArtworkEntries(everything, signal)
  await fetchArtworkEntries({ ...everything, status: 'review', anime_id: 21 }, signal)
  // Each fox takes two UTF-16 units, so this string has a length of 400. It passes because the
  // limit of 200 counts characters, not units.
  await fetchArtworkEntries({ ...everything, q: '🦊'.repeat(200) }, signal)
  expect(api.calls.slice(0, 2).map(({ request }) => request)).toEqual([
    'GET /admin/artwork?after_id=0&limit=50&q=',
    'GET /admin/artwork?after_id=0&limit=50&q=&status=review&anime_id=21',
  ])
  // Each value is just out of range: one letter too many, an id below 1, and 2147483648, one more
  // than a signed 32-bit integer holds.
  for (const wrong of [{ q: 'я'.repeat(201) }, { anime_id: 0 }, { anime_id: 2 ** 31 }]) {
    await expect(fetchArtworkEntries({ ...everything, ...wrong }, signal)).rejects.toThrow(
      'Некорректные параметры поиска иллюстраций',
    )
  }
  // Still the three valid requests, so the wrong ones were rejected before being sent.
  expect(api.calls).toHaveLength(3)
})

// The first page is the one after 0, so a next cursor of 0 would make the list loop. Unknown
// fields fail too, as the extra `year` shows.
test.each([
  ['no entries', { items: [], next_cursor: null }, true],
  ['a cursor that leads to the start', { items: [entry], next_cursor: 0 }, false],
  [
    'a day in place of an instant',
    { items: [{ ...entry, checked_at: '2026-03-05' }], next_cursor: null },
    false,
  ],
  ['an entry with more', { items: [entry, { ...entry, year: 1 }], next_cursor: null }, false],
])('a page with %s', (_name, page, passes) => expect(isArtworkEntryPage(page)).toBe(passes))

// A film must have a null season and a series a number. `5.0` and `5` are the same value in
// JavaScript, so that case passes.
test.each([
  ['a film', film, true],
  ['specials', season, true],
  ['a whole number written as a fraction', { ...film, tmdb_id: 5.0 }, true],
  ['a film with a season', { ...film, season_number: 1 }, false],
  ['a series without one', { ...season, season_number: null }, false],
  ['the number 0', { ...film, tmdb_id: 0 }, false],
  ['capitals', { ...film, media_type: 'MOVIE' }, false],
])('a binding to %s', (_name, binding, passes) =>
  expect(isArtworkBindingRequest(binding)).toBe(passes),
)

test('a season is requested by its number, a film without one', async () => {
  api.answer(catalog)
  expect(await fetchArtworkPreview(21, film, signal)).toEqual(catalog)
  await fetchArtworkPreview(21, season, signal)
  expect(api.calls.map(({ request }) => request)).toEqual([
    'GET /admin/artwork/preview?anime_id=21&media_type=movie&tmdb_id=101',
    'GET /admin/artwork/preview?anime_id=21&media_type=tv&tmdb_id=202&season_number=0',
  ])
})

test('the entry of another title is rejected', async () => {
  api.answer(entry)
  expect(await fetchArtworkEntry(21, signal)).toEqual(entry)
  // The answer is still entry 21, valid in itself but not the one asked for.
  await expect(fetchArtworkEntry(22, signal)).rejects.toThrow('Некорректная запись иллюстраций')
})

test('a selection is sent unchanged, and only if it is valid', async () => {
  api.answerNothing()
  const picture = { poster_url: null, banner_url: '/b', poster_locked: true, banner_locked: false }
  // Covers both ends of the range from 0 to 1, which are allowed. The 1.01 below lies just
  // outside.
  const focus = { poster_x: 0, poster_y: 1, banner_x: 0.5, banner_y: 0 }
  const selection = { binding: film, revision: 0, ...picture, ...focus }
  await saveArtworkSelection(21, selection)
  expect(api.calls).toMatchObject([{ request: 'PUT /admin/artwork/21', body: selection }])
  await expect(saveArtworkSelection(21, { ...selection, poster_x: 1.01 })).rejects.toThrow(
    'Некорректное изменение иллюстраций',
  )
  // The invalid selection added no call.
  expect(api.calls).toHaveLength(1)
})
