/*
 * Checks the report list request against a fake API: the address it builds, the conditions it
 * refuses to send and the responses it refuses to accept. `report` is the valid sample that the
 * rejected variants are derived from.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchAdminReports } from './admin-reports-api'

const api = fakeApi()

const { signal } = new AbortController()
/**
 * An uppercase id in URN form has to pass the response contract too.
 */
const id = 'urn:uuid:0B0E6F5E-0000-0000-0000-00000000000A'
const report = {
  id,
  reporter_id: id,
  reporter_username: null,
  reporter_name: null,
  reporter_avatar: null,
  message_id: id,
  message_type: 'direct',
  message_body: '',
  message_sender_id: id,
  message_sender_username: null,
  message_sender_name: null,
  message_sender_avatar: null,
  created_at: '2026-03-05T14:07:09+03:00',
}

test('a page is requested by its number', async () => {
  // One item with a total of 0 is accepted: the two are not checked against each other.
  const page = { items: [report], total: 0 }
  api.answer(page)
  expect(await fetchAdminReports(2, 20, signal)).toEqual(page)
  expect(api.calls).toMatchObject([
    { request: 'GET /admin/reports?page=2&per_page=20', cache: 'no-store' },
  ])
  // Page 0 and a size of 101 each break one limit while the other value stays valid.
  for (const [number, size] of [
    [0, 20],
    [1, 101],
  ] as const) {
    await expect(fetchAdminReports(number, size, signal)).rejects.toThrow(
      'Некорректные условия просмотра жалоб',
    )
  }
  // Still only the first call, so the bad conditions were refused before any request.
  expect(api.calls).toHaveLength(1)
})

test.each([
  ['has an unknown type of message', { ...report, message_type: 'room' }],
  ['lacks a nullable field', { ...report, reporter_name: undefined }],
  ['has extra fields', { ...report, email: 'mika@vantik.example' }],
])('a report that %s is rejected', async (_, item) => {
  // Each item differs from the accepted `report` in one field, so that field must cause the
  // rejection.
  api.answer({ items: [item], total: 1 })
  await expect(fetchAdminReports(1, 20, signal)).rejects.toThrow(
    'Некорректный ответ административного API',
  )
})
