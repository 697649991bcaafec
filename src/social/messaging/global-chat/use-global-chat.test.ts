/*
 * Runs the global chat hook against a stubbed fetch that serves the end of a growing message list.
 * It checks that a refetch keeps loaded messages while the viewer reads older ones and drops them
 * once the viewer is back at the end.
 */
import { useQueryClient } from '@tanstack/react-query'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { flushQueries, renderQueryHook } from '../../../../tests/support/unit/render-query-hook'
import { useGlobalChat } from './use-global-chat'

const viewer = '7d0f3c4e-0000-4000-8000-000000000001'
const session = { status: 'authenticated', user: { id: viewer } } as AuthSessionState
// Vitest hoists this call above the constants, so the session is read inside the inner function,
// when the hook runs.
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))

const range = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => from + index)
/**
 * Each number is also the second of its creation time, so 150 becomes 00:02:30 and the order by
 * time equals the order by number.
 */
const message = (number: number) => ({
  id: `7d0f3c4e-0000-4000-8001-${String(number).padStart(12, '0')}`,
  sender_id: viewer,
  sender_username: null,
  sender_name: null,
  sender_avatar: null,
  sender_name_color: null,
  sender_is_admin: false,
  sender_badges: [],
  body: `${number}`,
  created_at: new Date(Date.UTC(2026, 2, 1, 0, 0, number)).toISOString(),
})

/** The chat's messages, the oldest first. The server returns the last hundred. */
let messages: number[]
/**
 * The URL of each fetch, checked at the end of the test.
 */
let requests: string[]
beforeEach(() => {
  requests = []
  vi.stubGlobal('fetch', async (url: string) => {
    requests.push(url)
    return Response.json({ items: messages.slice(-100).map(message) })
  })
})
afterEach(() => vi.unstubAllGlobals())

test('loaded older messages stay while new ones arrive', async () => {
  messages = range(1, 150)
  const { result, unmount } = await renderQueryHook(() => {
    const client = useQueryClient()
    return { ...useGlobalChat(), refresh: () => invalidateQueries(client) }
  }, undefined)
  await flushQueries()
  const shown = () => {
    const { collection } = result()
    return collection.status === 'ready' && collection.items.map(({ body }) => Number(body))
  }
  // Replaces what the server holds and refetches, as if messages had arrived in between.
  const receive = async (next: number[]) => {
    messages = next
    await act(() => result().refresh())
    await flushQueries()
  }
  expect(shown()).toEqual(range(51, 150))

  // Stands in for the message list, which sets this ref when the viewer scrolls.
  result().isAtEnd.current = false
  await receive(range(1, 170))
  // The server now returns 71 to 170, and 51 to 70 are kept from before.
  expect(shown()).toEqual(range(51, 170))
  // Without 650 the last hundred are 600 to 700. Nothing loads 171 to 599, so that gap stays.
  await receive(range(1, 700).filter((number) => number !== 650))
  expect(shown()).toEqual([...range(51, 170), ...range(600, 649), ...range(651, 700)])

  // At the end the response replaces the cache, which leaves 701 to 800.
  result().isAtEnd.current = true
  await receive(range(1, 800))
  expect(shown()).toEqual(range(701, 800))
  expect(new Set(requests)).toEqual(new Set(['/api/v1/me/messages/global']))
  await unmount()
})
