/*
 * Runs the refetch schedule of animeDetailQuery on a fake clock and records the minute of each
 * fetch.
 */
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { animeDetailQuery } from './anime-detail-api'

// TanStack Query only refetches at intervals in a browser.
vi.hoisted(() => vi.stubGlobal('window', new EventTarget()))

const minute = 60_000

test('an open page refetches its title when the episode is due, then at intervals while it is late', async () => {
  vi.useFakeTimers({ now: 0 })
  const fetchedAt: number[] = []
  const next_episode = { episode_number: 8, released_at: new Date(25 * minute).toISOString() }
  const queryFn = async () => {
    fetchedAt.push(Date.now() / minute)
    return { next_episode } as AnimeDetailResponse
  }
  // Only queryFn is replaced, so the intervals under test are the real ones.
  const page = new QueryObserver(new QueryClient(), { ...animeDetailQuery(1), queryFn })
  const unsubscribe = page.subscribe(() => {})
  await vi.advanceTimersByTimeAsync(60 * minute)
  unsubscribe()
  vi.useRealTimers()
  // The first fetch sets a timer for the release at minute 25. The answer still names that
  // release, so refetches follow every 10 minutes; the one at 65 lies beyond the 60 minutes
  // played.
  expect(fetchedAt).toEqual([0, 25, 35, 45, 55])
})
