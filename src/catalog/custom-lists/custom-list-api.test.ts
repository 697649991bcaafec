/*
 * Tests the names and requests of custom lists against a fake API that supplies replies and
 * records calls. The cases cover which names pass, what is sent after normalization, input that
 * must fail before a request, and a reply that doesn't fit its request.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import {
  addCustomListEntry,
  createCustomList,
  isValidCustomListName,
  renameCustomList,
} from './custom-list-api'

/**
 * Shared by the tests below. One of them expects no calls at all, so the record must not carry
 * over from the test before it.
 */
const api = fakeApi()

const id = '0b0e6f5e-0000-0000-0000-00000000000a'
const at = '2026-01-05T10:00:00Z'

// The limit counts characters after normalization, not UTF-16 units: a hundred foxes have a
// `length` of 200, and so do a hundred pairs of `и` and U+0306, which compose to `й`. The `\x85`
// has to be stripped as well, although `String.prototype.trim` leaves it.
test.each([
  ['a hundred characters outside the basic plane', '🦊'.repeat(100), true],
  ['a hundred and one', 'я'.repeat(101), false],
  ['a hundred with space around them', ` ${'я'.repeat(100)}\x85`, true],
  ['a hundred that were typed in two strokes each', 'и\u0306'.repeat(100), true],
  ['white space alone', ' \u3000', false],
])('a name of %s', (_name, text, passes) => expect(isValidCustomListName(text)).toBe(passes))

test('the name is normalized before it is sent', async () => {
  const list = { id, user_id: id, name: 'Зимний вечер', created_at: at, updated_at: at }
  api.answer(list)
  expect(await createCustomList({ name: ' Зимнии\u0306 вечер ', initial_anilist_id: 5 })).toEqual(
    list,
  )
  await renameCustomList(id, ' Зимний вечер')
  expect(api.calls).toMatchObject([
    { request: 'POST /customlists', body: { name: 'Зимний вечер', initial_anilist_id: 5 } },
    { request: `PATCH /customlists/${id}`, body: { name: 'Зимний вечер' } },
  ])
})

test('an invalid request is not sent', async () => {
  // The extra field tells the two checks apart. A blank name fails first, with the message about
  // the name; a good name gets as far as the check of the whole request, which refuses the unknown
  // field.
  const extra = { color: 'red' }
  await expect(createCustomList({ name: ' ', ...extra })).rejects.toThrow(
    'Некорректное название списка',
  )
  await expect(createCustomList({ name: 'Зима', ...extra })).rejects.toThrow(
    'Некорректное создание списка',
  )
  expect(api.calls).toEqual([])
})

test('a response with another title is an error', async () => {
  // The same reply about title 6 fits the first request and contradicts the second, which asks for
  // 5.
  api.answer({ id, anilist_id: 6, anime: null, added_at: at })
  expect(await addCustomListEntry(id, { anilist_id: 6 })).toHaveProperty('anilist_id', 6)
  await expect(addCustomListEntry(id, { anilist_id: 5 })).rejects.toThrow(
    'Некорректный результат добавления аниме в список',
  )
})
