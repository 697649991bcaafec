import { ApiProtocolError } from '@/shared/api/errors/api-errors'

/** A part of a list that is read by offset; `total` counts the whole list. */
export interface SocialPage<Item> {
  items: Item[]
  total: number
}

/** An empty page before the end would be asked for again and again. */
export function checkSocialPage<Item>(page: SocialPage<Item>, offset: number): SocialPage<Item> {
  const { items, total } = page
  const isPossible = items.length === 0 ? offset >= total : offset + items.length <= total
  if (isPossible) return page
  throw new ApiProtocolError(200, new TypeError('Social graph page contradicts its total'))
}

/** Where the next page begins; undefined after the last one. */
export function nextSocialOffset(
  { items, total }: SocialPage<unknown>,
  offset: number,
): number | undefined {
  const next = offset + items.length
  return next < total ? next : undefined
}
