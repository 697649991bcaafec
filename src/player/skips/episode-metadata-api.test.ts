/*
 * Gives `fetchEpisodeMetadata` one canned answer and varies the ids asked for, to show that both
 * ids in an answer must equal the requested ones.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchEpisodeMetadata } from './episode-metadata-api'

const api = fakeApi()

test('metadata of another MAL id is rejected', async () => {
  const unlinked = {
    availability: 'unavailable',
    anime_id: 5,
    mal_id: null,
    reason: 'no_reference',
  }
  api.answer(unlinked)
  expect(await fetchEpisodeMetadata(5, null)).toEqual(unlinked)
  await expect(fetchEpisodeMetadata(5, 52)).rejects.toThrow('Привязка тайтла изменилась.')
  await expect(fetchEpisodeMetadata(6, null)).rejects.toThrow('Некорректный каталог меток серий')
  // Both ids match here, so the error comes from the contract check: `no_reference` can't go with
  // a MAL id.
  api.answer({ ...unlinked, mal_id: 52 })
  await expect(fetchEpisodeMetadata(5, 52)).rejects.toThrow('Некорректный каталог меток серий')
})
