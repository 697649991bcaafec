import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { createElement } from 'react'
import { runHook } from './run-hook'

/** Runs a hook that asks queries, over a cache of its own. */
export function runQueryHook<Input, Output>(hook: (input: Input) => Output, input: Input) {
  const client = new QueryClient()
  return runHook(hook, input, (host) => createElement(QueryClientProvider, { client }, host))
}
