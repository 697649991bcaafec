/*
 * Feeds the previews request one still address at a time and checks which are accepted. The
 * addresses with another size, extension or a trailing newline begin with the expected folder, so
 * the contract check has to refuse them; the other host fails the folder comparison.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchEpisodePreviews } from './episode-previews-api'

const api = fakeApi()
beforeEach(() => {
  vi.stubGlobal('location', { origin: 'https://vantik.example' })
})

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
