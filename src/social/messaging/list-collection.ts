import type { UseQueryResult } from '@tanstack/react-query'
import { availableData } from '@/shared/api/queries/available-data'

/** A list as the screens of messages draw it. */
export type ListCollection<Item> =
  | { status: 'loading' }
  | { status: 'error'; error: unknown; retry: () => void }
  | { status: 'ready'; items: readonly Item[] }

/** Why nothing can be written while the messages aren't there. */
export function composerDisabledReason({ status }: ListCollection<unknown>): string | undefined {
  return status === 'ready' ? undefined : 'Чат пока недоступен'
}

/** What has been read stays in sight while a renewal fails, unless the server refuses it now. */
export function toListCollection<Item>(
  query: UseQueryResult<{ items: Item[] }>,
): ListCollection<Item> {
  const data = availableData(query)
  if (data) return { status: 'ready', items: data.items }
  const { error, refetch } = query
  return error ? { status: 'error', error, retry: () => void refetch() } : { status: 'loading' }
}
