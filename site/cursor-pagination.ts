import { ApiError } from './api'

/** The page of a list that follows an item, or the first page. */
export function pageAfterCursor<Item extends { id: string }>(
  list: readonly Item[],
  afterId: string | null | undefined,
  limit: number,
): { items: Item[]; next_cursor: string | null } {
  const start = afterId ? list.findIndex(({ id }) => id === afterId) + 1 : 0
  if (afterId && start === 0) throw new ApiError(422, 'VALIDATION_ERROR')
  const items = list.slice(start, start + limit)
  const isLast = start + limit >= list.length
  return { items, next_cursor: isLast ? null : (items.at(-1)?.id ?? null) }
}
