import { ApiProtocolError } from '@/shared/api/errors/api-errors'

/** A page of a list with offset pagination. `total` is the length of the whole list. */
export interface OffsetPage<Item> {
  items: Item[]
  total: number
}

/** An empty page before the end would be requested forever. */
export function checkSocialPage<Item>(page: OffsetPage<Item>, offset: number): OffsetPage<Item> {
  const { items, total } = page
  const isConsistent = items.length === 0 ? offset >= total : offset + items.length <= total
  if (isConsistent) return page
  throw new ApiProtocolError(200, new TypeError('Social graph page contradicts its total'))
}

/** The offset of the next page; undefined after the last one. */
export function nextSocialOffset(
  { items, total }: OffsetPage<unknown>,
  offset: number,
): number | undefined {
  const next = offset + items.length
  return next < total ? next : undefined
}
