/*
 * Checks the library's requests against a faked API, and the entry lookup on plain arrays. A test
 * sets the next answer, calls a function and then compares both the result and the recorded
 * request in api.calls. Cases that must fail early also check that no request was made.
 */
import { expect, test, vi } from 'vitest'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import type {
  AnimeListChangeRequest,
  AnimeListEntryResponse,
} from '@/shared/contracts/library.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { findAnimeListEntry } from './find-entry'
import {
  deleteAnimeListEntry,
  fetchMyAnimeList,
  fetchUserAnimeList,
  upsertAnimeListEntry,
} from './library-api'

// Vitest moves this above the imports, so the code under test gets the mock too and a test can
// tell whether an error toast was shown.
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

const api = fakeApi()

/**
 * The ID is an uppercase URN and the two times use different offsets. Results equal to this entry
 * thus also show that the validators accept such forms and leave them unchanged.
 */
const entry = (animeId: number): AnimeListEntryResponse => ({
  id: 'URN:UUID:0B0E6F5E-0000-0000-0000-00000000000A',
  anilist_id: animeId,
  status: 'watching',
  reaction: null,
  anime: sampleAnime(animeId),
  created_at: '2026-01-05T10:00:00Z',
  updated_at: '2026-01-05T10:00:00+03:00',
})

// Both calls pass skipErrorHandler as false, and the fetch functions' own settings have to win
// over it.
test("options can't re-enable the error toast or the browser's cache", async () => {
  api.answer([entry(5)])
  expect(await fetchMyAnimeList({ skipErrorHandler: false })).toEqual([entry(5)])
  expect(api.calls).toMatchObject([{ request: 'GET /animelist', cache: 'no-store' }])

  api.answer({ error: { code: 'FORBIDDEN', message: 'no' } }, 403)
  await expect(fetchUserAnimeList('a/b', { skipErrorHandler: false })).rejects.toThrow('no')
  expect(api.calls[1]).toHaveProperty('request', 'GET /animelist/users/a%2Fb')
  expect(toast.error).not.toHaveBeenCalled()
})

// The boolean tells whether the change is accepted. A reaction may be null, which clears it, but a
// status may not. At least one of the two is required, and an unknown field is refused.
test.each<[string, object, boolean]>([
  ['a status', { status: 'watched' }, true],
  ['a status that clears the reaction', { status: 'watched', reaction: null }, true],
  ['a reaction alone', { reaction: 'like' }, true],
  ['nothing', {}, false],
  ['no status', { status: null }, false],
  ['a field too many', { status: 'watched', rating: 9 }, false],
])('a change with %s', async (_name, change, passes) => {
  const body = { anilist_id: 5, ...change } as AnimeListChangeRequest
  api.answer(entry(5))
  if (passes) {
    expect(await upsertAnimeListEntry(body)).toEqual(entry(5))
    expect(api.calls).toMatchObject([{ request: 'POST /animelist', body }])
  } else {
    await expect(upsertAnimeListEntry(body)).rejects.toThrow('Некорректное изменение библиотеки')
    // No recorded call means that the change was refused before it was sent.
    expect(api.calls).toEqual([])
  }
})

test('a response with another title is an error', async () => {
  // Entry 6 is valid in itself, so only the comparison with the requested title 5 can reject it.
  api.answer(entry(6))
  await expect(upsertAnimeListEntry({ anilist_id: 5, reaction: null })).rejects.toThrow(
    'Некорректный результат изменения библиотеки',
  )
})

test('a removal expects an empty response', async () => {
  api.answerNothing()
  await deleteAnimeListEntry(5)
  expect(api.calls).toMatchObject([{ request: 'DELETE /animelist/5', body: undefined }])
  // An empty object is still a body, which a removal doesn't accept.
  api.answer({})
  await expect(deleteAnimeListEntry(5)).rejects.toHaveProperty('name', 'ApiProtocolError')
})

test('the later of two entries of a title is found', () => {
  // Title 5 occurs at positions 0 and 2. The index is a Map built in list order, so the later
  // entry replaces the earlier one, and toBe shows that the list's own object is returned.
  const list = [entry(5), entry(6), { ...entry(5), status: 'planned' as const }]
  expect(findAnimeListEntry(list, 5)).toBe(list[2])
  expect(findAnimeListEntry(list, 7)).toBeNull()
  // A different array gets its own index, so the miss for title 7 above has no effect here.
  expect(findAnimeListEntry([entry(7)], 7)).toEqual(entry(7))
})
