/*
 * Checks which answers the two fetch functions for episode data accept and which they reject as
 * not fitting the request or the expected form. A fake API supplies the answers, and the page's
 * origin is stubbed before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeApi } from '../../../tests/fake-api'
import { fetchEpisodePreviews } from '../preview/episode-previews'
import { fetchEpisodeMetadata } from './episode-metadata'

const api = fakeApi()
beforeEach(() => {
  vi.stubGlobal('location', { origin: 'https://vantik.example' })
})

test('fillers only count for the reference that the page knows', async () => {
  const unlinked = {
    availability: 'unavailable',
    anime_id: 5,
    mal_id: null,
    reason: 'no_reference',
  }
  api.answer(unlinked)
  // The same answer is judged against three requests. It fits the first; the second expects
  // reference 52 where the answer has null, and the third asks for title 6 but gets 5.
  expect(await fetchEpisodeMetadata(5, null)).toEqual(unlinked)
  await expect(fetchEpisodeMetadata(5, 52)).rejects.toThrow('Привязка тайтла изменилась.')
  await expect(fetchEpisodeMetadata(6, null)).rejects.toThrow('Некорректный каталог меток серий')
  // The reference now matches the request, but it contradicts the reason `no_reference`, so the
  // answer is still rejected.
  api.answer({ ...unlinked, mal_id: 52 })
  await expect(fetchEpisodeMetadata(5, 52)).rejects.toThrow('Некорректный каталог меток серий')
})

// Each rejected address differs from the accepted one in a single point: the size, the file type,
// a trailing line break or the host.
test.each([
  ['https://vantik.example/t/p/original/a7.webp', true],
  ['https://vantik.example/t/p/w500/a7.webp', false],
  ['https://vantik.example/t/p/original/a7.gif', false],
  ['https://vantik.example/t/p/original/a7.webp\n', false],
  ['https://pictures.example/t/p/original/a7.webp', false],
])('a still at %j: %s', async (url, passes) => {
  const previews = {
    anime_id: 5,
    cover_url: null,
    episodes: [{ episode_number: 1, url }],
    status: 'pending',
    synced_at: null,
  }
  api.answer(previews)
  const answer = fetchEpisodePreviews(5)
  if (passes) expect(await answer).toEqual(previews)
  else await expect(answer).rejects.toThrow('Некорректный каталог превью серий')
})
