import { environmentManager, QueryClientProvider } from '@tanstack/react-query'
import { act, createElement } from 'react'
import { createQueryClient } from '@/shared/api/queries/query-client'
import { renderHook } from './render-hook'

// Without a window the library sets no timers.
environmentManager.setIsServer(() => false)

/** Runs a hook that uses queries, with a query cache of its own. */
export function renderQueryHook<Input, Output>(hook: (input: Input) => Output, input: Input) {
  const client = createQueryClient()
  return renderHook(hook, input, (host) => createElement(QueryClientProvider, { client }, host))
}

/** Lets pending queries settle, with everything that follows from them. */
export async function flushQueries(): Promise<void> {
  for (let round = 0; round < 5; round += 1)
    await act(() => new Promise((done) => setTimeout(done)))
}
