/*
 * Walks one streamer through creation, editing and deletion over the HTTP API, as a visitor, an
 * ordinary user and an administrator. The steps share one client and depend on their order, since
 * each revision follows from the change before.
 */
import { expect, test } from 'vitest'
import type { StreamerDetail, StreamerSummary } from '@/shared/contracts/streamers.contract'
import { testClient } from '../test-client'

test('administrators edit a streamer’s archive without overwriting each other’s changes', async () => {
  const { request, signIn } = testClient()
  const video = 'https://youtu.be/vantik00001?t=40'
  const archive = { anime_id: 101, status: null, rating: null }
  const draft = {
    name: 'Мира',
    photo_url: '/streamer-photos/mika.webp',
    links: [],
    archives: [{ ...archive, recordings: [{ url: video, label: null }] }],
  }
  expect((await request('POST', '/admin/streamers', draft)).status).toBe(401)
  await signIn('mika')
  expect((await request('POST', '/admin/streamers', draft)).status).toBe(403)
  await signIn('sova')
  const { id } = (await (
    await request('POST', '/admin/streamers', draft)
  ).json()) as StreamerSummary
  const read = async () =>
    (await (await request('GET', `/streamers/${id}`)).json()) as StreamerDetail
  // The short link is stored in its full form, without the start time.
  expect((await read()).archives[0]?.recordings[0]?.source).toEqual({
    provider: 'youtube',
    url: 'https://www.youtube.com/watch?v=vantik00001',
  })

  const change = { ...draft, name: 'Мира К.', revision: 1 }
  expect((await request('PUT', `/admin/streamers/${id}`, change)).status).toBe(204)
  // The same request again: the first one raised the revision to 2, so a change based on 1 is now
  // outdated.
  expect((await request('PUT', `/admin/streamers/${id}`, change)).status).toBe(409)
  expect(await read()).toMatchObject({ name: 'Мира К.', revision: 2 })
  // A deletion needs the latest revision too, and the refused one leaves the streamer in place.
  expect((await request('DELETE', `/admin/streamers/${id}?revision=1`)).status).toBe(409)
  expect((await request('DELETE', `/admin/streamers/${id}?revision=2`)).status).toBe(204)
  expect((await request('GET', `/streamers/${id}`)).status).toBe(404)
})
