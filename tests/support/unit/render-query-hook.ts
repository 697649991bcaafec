import { environmentManager, QueryClientProvider } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { createQueryClient } from '@/shared/api/queries/query-client'
import { renderHook } from './render-hook'

// Where the library finds no window, it sets no timers.
environmentManager.setIsServer(() => false)

/** Runs a hook that asks queries, over a cache of its own. */
export function renderQueryHook<Input, Output>(hook: (input: Input) => Output, input: Input) {
  const client = createQueryClient()
  return renderHook(hook, input, (host) => createElement(QueryClientProvider, { client }, host))
}

/** Lets queries answer, and whatever their answers set off. */
export async function flushQueries(): Promise<void> {
  for (let round = 0; round < 5; round += 1)
    await act(() => new Promise((done) => setTimeout(done)))
}
