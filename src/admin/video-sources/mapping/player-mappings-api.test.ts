/*
 * Checks the requests for catalogue mappings against a fake API: which IDs make a path, which
 * coordinates count as duplicates, and what a save sends. The recorded calls also show what was
 * refused before anything was sent.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../../tests/support/unit/fake-api'
import {
  fetchPlayerCatalogCoordinates,
  playerMappingPath,
  savePlayerMapping,
} from './player-mappings-api'

const api = fakeApi()

const { signal } = new AbortController()

test('a catalogue id is a positive 32-bit integer', () => {
  // The largest ID that is accepted, 2147483647; one more is refused, as are zero, a fraction and
  // NaN.
  const last = 2 ** 31 - 1
  expect(playerMappingPath('veoveo', last)).toBe(`/admin/player-mappings/veoveo/${last}`)
  for (const id of [0, 1.5, last + 1, Number.NaN]) {
    expect(() => playerMappingPath('kodik', id)).toThrow('Некорректный ID каталога источника')
  }
})

const video = { release_id: null, season: '1', episode: '1', title: null, supported: true }

test('duplicate coordinates are rejected', async () => {
  // All three differ in identity: the text 'null' is not the value null, and the last has another
  // episode.
  const items = [video, { ...video, release_id: 'null' }, { ...video, episode: '2' }]
  api.answer({ items })
  expect(await fetchPlayerCatalogCoordinates('veoveo', 7, signal)).toEqual({ items })
  // The added item repeats the first one's release, season and episode. Its other title and
  // support flag don't make it distinct.
  api.answer({ items: [...items, { ...video, title: 'Ещё раз', supported: false }] })
  await expect(fetchPlayerCatalogCoordinates('veoveo', 7, signal)).rejects.toThrow(
    'Источник повторил координаты релиза',
  )
  expect(api.calls[0]?.request).toBe('GET /admin/player-mappings/veoveo/7/coordinates')
})

test('rules are sent unchanged, and only with a text and a version', async () => {
  // The spaces around the braces would reveal any trimming or reformatting of the rules.
  const saved = { revision: 4, provider: 'kodik', catalog_id: 7, mappings_json: ' {} ' }
  api.answer(saved)
  const request = { expected_revision: 3, mappings_json: ' {} ' }
  expect(await savePlayerMapping('kodik', 7, request)).toEqual(saved)
  expect(api.calls).toMatchObject([
    { request: 'PUT /admin/player-mappings/kodik/7', body: request },
  ])
  for (const wrong of [{ mappings_json: '' }, { expected_revision: 0 }]) {
    await expect(savePlayerMapping('kodik', 7, { ...request, ...wrong })).rejects.toThrow(
      'Некорректные правила каталога',
    )
  }
  // Still only the valid save: an empty text and revision 0 both fail before a request is made.
  expect(api.calls).toHaveLength(1)
})
