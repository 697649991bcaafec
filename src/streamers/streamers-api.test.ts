/*
 * Runs the functions that read and change streamers against a fake API. The tests cover responses
 * that are rejected although their parts are valid, the exact requests that are made, and input
 * that must fail before a request. The fake supplies the answer and records the calls.
 */
import { expect, test } from 'vitest'
import { sampleStreamer } from '@/shared/contracts/streamers-sample'
import { fakeApi } from '../../tests/support/unit/fake-api'
import { createStreamer, deleteStreamer, updateStreamer } from './streamer-drafts-api'
import { fetchRecordingSource, fetchStreamerDetail, fetchStreamers } from './streamers-api'

const api = fakeApi()

const { signal } = new AbortController()
const streamer = sampleStreamer()
/**
 * The streamer without its archives serves as an item of the directory.
 */
const { archives, ...summary } = streamer
const { id } = streamer

test('inconsistent responses are rejected', async () => {
  // Ids that differ only in case are different ids, so both items are kept.
  api.answer({ items: [summary, { ...summary, id: id.toUpperCase() }] })
  expect((await fetchStreamers(signal)).items).toHaveLength(2)
  api.answer({ items: [summary, summary] })
  await expect(fetchStreamers(signal)).rejects.toThrow('Invalid streamer directory')

  api.answer(streamer)
  expect(await fetchStreamerDetail(id, signal, 'administrator')).toEqual(streamer)
  // The answer still has the original id, which isn't the one requested here.
  await expect(fetchStreamerDetail(id.toUpperCase(), signal)).rejects.toThrow(
    'Invalid streamer archive',
  )
  // The streamer's id is right this time, so the repeated anime ids cause the rejection.
  api.answer({ ...streamer, archives: [...archives, ...archives] })
  await expect(fetchStreamerDetail(id, signal)).rejects.toThrow('Invalid streamer archive')
  // Calls 0 and 1 read the directory, so call 2 is the administrator's request for the detail.
  expect(api.calls[2]).toMatchObject({ request: `GET /admin/streamers/${id}`, cache: 'no-store' })
})

test("a recording's source is requested by its full URL", async () => {
  api.answer({ url: 'https://files.example/1.mp4' })
  // The Cyrillic letters and the space show the encoding: a space becomes `+` in the query.
  const address = 'https://disk.yandex.ru/d/a/серия 1.mp4'
  expect(await fetchRecordingSource(id, address, signal)).toBe('https://files.example/1.mp4')
  expect(api.calls[0]?.request).toBe(
    `GET /streamers/${id}/recording-source?url=https%3A%2F%2Fdisk.yandex.ru%2Fd%2Fa%2F%D1%81%D0%B5%D1%80%D0%B8%D1%8F+1.mp4`,
  )
  // Differs from the accepted answer only in its scheme, http instead of https.
  api.answer({ url: 'http://files.example/1.mp4' })
  await expect(fetchRecordingSource(id, address, signal)).rejects.toThrow(
    'Invalid recording media source',
  )
})

test('changes contain the edited version, and invalid ones are not sent', async () => {
  const draft = { name: 'Мира', photo_url: '/streamer-photos/mira.webp', links: [], archives: [] }
  await expect(createStreamer({ ...draft, name: ' ' })).rejects.toThrow('Invalid streamer draft')
  await expect(updateStreamer(id, { ...draft, revision: 0 })).rejects.toThrow(
    'Invalid streamer update',
  )
  await expect(deleteStreamer({ id, revision: 1.5 })).rejects.toThrow('Invalid streamer deletion')
  // None of the three rejected changes above reached the API.
  expect(api.calls).toEqual([])

  api.answerNothing()
  await updateStreamer(id, { ...draft, revision: 3 })
  // The whole streamer is passed, but only its id and revision are used. The sample's revision is
  // 3.
  await deleteStreamer(streamer)
  expect(api.calls).toMatchObject([
    { request: `PUT /admin/streamers/${id}`, body: { revision: 3 } },
    { request: `DELETE /admin/streamers/${id}?revision=3`, body: undefined },
  ])
})
