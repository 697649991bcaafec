/*
 * Tests the shop through HTTP requests and checks that the showcase layout fills its grid. The
 * purchase tests share a helper that signs a user in, reads the catalog and turns item names into
 * checkout requests. The layout test places the plots in a simulated grid and counts the cells
 * left empty.
 */
import { expect, test } from 'vitest'
import { orderForShowcase, showcaseLayout } from '@/progression/shop/showcase-layout'
import type { ApiErrorDetail } from '@/shared/contracts/errors.contract'
import type { ShopCatalogResponse, ShopInventoryResponse } from '@/shared/contracts/shop.contract'
import { personId } from '../seed/people'
import { testClient } from '../test-client'

const week = 7 * 86_400_000

async function shopper(userId: string) {
  const { request, signIn, site } = testClient()
  await signIn(userId)
  const catalog = (await (await request('GET', '/shop')).json()) as ShopCatalogResponse
  const id = (name: string) => catalog.items.find((item) => item.name === name)?.id
  // Gives each checkout its own id, so a repeated set is a new order unless the test passes the
  // same checkout_id.
  let order = 0
  const checkout = async (names: string[], changes = {}) => {
    order += 1
    const response = await request('POST', '/me/shop/checkout', {
      user_id: personId(userId),
      checkout_id: `7d0f3c4e-0000-4000-8000-${String(order).padStart(12, '0')}`,
      cosmetic_ids: names.map(id),
      starts_at: catalog.starts_at,
      ...changes,
    })
    const body = (await response.json()) as ShopInventoryResponse | { error: ApiErrorDetail }
    // Reduces the answer to an error code or a profile, so that a test can compare either
    // directly.
    return 'error' in body ? body.error.code : body.profile
  }
  return { site, catalog, checkout, request }
}

test('a bundle is paid for once and equipped immediately', async () => {
  const { checkout } = await shopper('mika')
  const same = { checkout_id: '7d0f3c4e-0000-4000-8000-00000000ffff' }
  const bought = { coin_balance: 1120, cover: '/people/cover-field.webp' }
  expect(await checkout(['Перед грозой', 'Кот'], same)).toMatchObject(bought)
  // Same id and same content: the stored order answers, and no coins are taken.
  expect(await checkout(['Перед грозой', 'Кот'], same)).toMatchObject(bought)
  // A new order for an owned item costs nothing, so the balance stays the same.
  expect(await checkout(['Перед грозой'])).toMatchObject(bought)
  // checkOut gives this code when two items of a set share a kind.
  expect(await checkout(['Перед грозой', 'Фонари над рекой'])).toBe('VALIDATION_ERROR')
})

test('purchases fail without enough coins, for expired items and for other accounts', async () => {
  const { checkout, site, request, catalog } = await shopper('tasya_m')
  expect(await checkout(['Кот'])).toBe('SHOP_INSUFFICIENT_COINS')
  // The owner is checked before the price, so the lack of coins doesn't surface here.
  expect(await checkout(['Кот'], { user_id: personId('mika') })).toBe('SHOP_OWNER_CHANGED')
  // A well-formed id that belongs to a person and not to an item on sale.
  const unknown = { cosmetic_ids: [personId('mika')] }
  expect(await checkout([], unknown)).toBe('SHOP_ITEM_UNAVAILABLE')
  site.world.advance(week)
  // The helper still sends the old starts_at, which is compared before the coins are counted.
  expect(await checkout(['Кот'])).toBe('SHOP_ROTATION_EXPIRED')
  const next = (await (await request('GET', '/shop')).json()) as ShopCatalogResponse
  expect(next.starts_at).toBe(catalog.expires_at)
  expect(next.items).not.toEqual(catalog.items)
})

/** Places the items as CSS grid does, and counts the empty cells. */
function countGaps(plots: { columns: number; rows: number }[], columns: number): number {
  // Cells are numbered row by row: in 4 columns, cell 6 is the third of the second row.
  const taken = new Set<number>()
  for (const plot of plots) {
    const cells = (at: number) =>
      Array.from({ length: plot.rows }, (_, row) =>
        Array.from({ length: plot.columns }, (_, column) => at + row * columns + column),
      ).flat()
    const fits = (at: number) =>
      (at % columns) + plot.columns <= columns && !cells(at).some((cell) => taken.has(cell))
    // Each plot searches from the first cell again, as dense placement does, so a small one can
    // fill an earlier hole. A plot wider than the grid would never fit and the loop would not end.
    let at = 0
    while (!fits(at)) at += 1
    for (const cell of cells(at)) taken.add(cell)
  }
  // Counts whole rows up to the last taken cell. In 6 columns with cell 13 as the last, that is 18
  // cells, so 12 taken ones leave 6 gaps. Without plots the result is negative infinity, which the
  // test doesn't report.
  return Math.ceil((Math.max(...taken) + 1) / columns) * columns - taken.size
}

test('the shop grid has no gaps for any order, category and width', async () => {
  const { items } = (await (
    await testClient().request('GET', '/shop')
  ).json()) as ShopCatalogResponse
  const gaps: string[] = []
  // Each item gets a turn as the first, which varies the order that the layout has to cope with.
  for (const first of items.keys()) {
    const collection = [...items.slice(first), ...items.slice(0, first)]
    for (const kind of [null, 'avatar', 'cover', 'frame', 'name_color'] as const) {
      const shown = orderForShowcase(collection.filter((item) => !kind || item.kind === kind))
      for (const columns of [2, 4, 6]) {
        const count = countGaps(showcaseLayout(shown, columns), columns)
        if (count > 0) gaps.push(`${count} of ${kind} in ${columns} from ${first}`)
      }
    }
  }
  expect(gaps).toEqual([])
})
