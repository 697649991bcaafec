/*
 * Checks that a change in the awaited episode number merges a refetched catalogue into the cached
 * one without changing the tokens of known videos. The hook is rendered with its query client as
 * the result, so the test can seed and read the cache directly. The cache is filled after the
 * first render and before the number changes, since the change is what starts the refetch.
 */
import { useQueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import { sampleRelease } from '../dubs/catalog-sample'
import { fetchPlayerCatalog } from '../sources/player-catalog-api'
import { useReleasedEpisodes } from './use-released-episodes'

vi.mock('../sources/player-catalog-api', () => ({ fetchPlayerCatalog: vi.fn() }))

const catalogOf = (episodes: string): PlayerCatalog => ({
  translations: [sampleRelease('Сова', episodes)],
})

test('a new episode is added without reloading the current video', async () => {
  const key = animeKeys.player(5, 'kodik')
  const newer = catalogOf('1/1:a 1/2:b')
  // Every token is renamed, as if the server had issued new ones, so the final list shows which
  // were kept.
  for (const episode of newer.translations[0]?.seasons[0]?.episodes ?? []) {
    episode.source_token = `new ${episode.source_token}`
  }
  vi.mocked(fetchPlayerCatalog).mockResolvedValue(newer)
  const { result, rerender, unmount } = await renderQueryHook((episode_number: number) => {
    const client = useQueryClient()
    useReleasedEpisodes({ id: 5, next_episode: { episode_number, released_at: '' } })
    return client
  }, 2 as number)
  result().setQueryData(key, catalogOf('1/1:a'))
  // Going from 2 to 3 signals a release; the first render with 2 requests nothing.
  await rerender(3)
  await flushQueries()
  const [season] = result().getQueryData<PlayerCatalog>(key)?.translations[0]?.seasons ?? []
  const tokens = season?.episodes.map(({ source_token }) => source_token)
  // Video `a` was known and keeps its token, while `b` is new and brings its own.
  expect(tokens).toEqual(['token of a', 'new token of b'])
  // Providers without a cached catalogue are skipped, so there is one fetch.
  expect(fetchPlayerCatalog).toHaveBeenCalledTimes(1)
  await unmount()
})
