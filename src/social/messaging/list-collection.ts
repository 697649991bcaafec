import type { UseQueryResult } from '@tanstack/react-query'
import { availableData } from '@/shared/api/queries/available-data'

/** The state of a list of messages or conversations. */
export type ListCollection<Item> =
  | { status: 'loading' }
  | { status: 'error'; error: unknown; retry: () => void }
  | { status: 'ready'; items: readonly Item[] }

/** Why the composer is disabled until the messages have loaded. */
export function composerDisabledReason({ status }: ListCollection<unknown>): string | undefined {
  return status === 'ready' ? undefined : 'Чат пока недоступен'
}

/** A failed refetch keeps the stale data, unless the server now denies access. */
export function toListCollection<Item>(
  query: UseQueryResult<{ items: Item[] }>,
): ListCollection<Item> {
  const data = availableData(query)
  if (data) return { status: 'ready', items: data.items }
  const { error, refetch } = query
  return error ? { status: 'error', error, retry: () => void refetch() } : { status: 'loading' }
}
