import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { animeDetailQuery } from './anime-detail-api'

// TanStack Query only refetches at intervals in a browser.
vi.hoisted(() => vi.stubGlobal('window', new EventTarget()))

const minute = 60_000

test('an open page asks for its title when the episode is due, and seldom while it is late', async () => {
  vi.useFakeTimers({ now: 0 })
  const asked: number[] = []
  const next_episode = { episode_number: 8, released_at: new Date(25 * minute).toISOString() }
  const queryFn = async () => {
    asked.push(Date.now() / minute)
    return { next_episode } as AnimeDetailResponse
  }
  const page = new QueryObserver(new QueryClient(), { ...animeDetailQuery(1), queryFn })
  const leave = page.subscribe(() => {})
  await vi.advanceTimersByTimeAsync(60 * minute)
  leave()
  vi.useRealTimers()
  expect(asked).toEqual([0, 25, 35, 45, 55])
})
