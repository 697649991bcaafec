/*
 * Runs a weekly shop: the catalog is computed from the Moscow week, and orders change the viewer's
 * account in place. Checkouts and purchases pass through placeOrder, which checks owner,
 * repetition and week before any coins move. Equipping needs only ownership, so it works for items
 * that have left the shop.
 */
import type {
  CosmeticItemResponse,
  CosmeticKind,
  CosmeticRarity,
} from '@/shared/contracts/cosmetics.contract'
import type {
  ShopCatalogResponse,
  ShopCheckoutRequest,
  ShopEquipRequest,
  ShopInventoryResponse,
  ShopItemResponse,
  ShopPurchaseRequest,
} from '@/shared/contracts/shop.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { ApiError } from '../api'
import { moscowDay, startOfMoscowDay } from '../moscow-time'
import type { Account } from '../people/accounts'
import { cosmetics } from '../seed/cosmetics'
import { stateSlice, type World } from '../state-and-clock'

/** The epoch began on a Thursday. */
const firstMonday = 4

/**
 * The kinds of the shop's items in display order: frames, avatars, covers and name colors. Upper case is a secret item.
 */
const slots = 'FancfafnCcanfaNfacnfAccan'
/**
 * Only lower-case letters are keys, so a letter missing here marks a secret slot.
 */
const kinds: Record<string, CosmeticKind> = { f: 'frame', a: 'avatar', c: 'cover', n: 'name_color' }
/** Rarities of the week's other frames and name colors. */
const rarities: CosmeticRarity[] = ['mythical', 'epic', 'rare', 'common', 'rare']

/**
 * Items without a rarity or a price are never offered.
 */
const shopItems = cosmetics.filter(
  (item): item is ShopItemResponse => item.rarity !== null && item.price_coins !== null,
)

/**
 * Wraps around: three items rotated by 4 start with the second. An empty list stays empty.
 */
const rotate = <Item>(items: Item[], by: number) => [
  ...items.slice(by % items.length),
  ...items.slice(0, by % items.length),
]

/** The week's items of a kind, in display order. */
function pickItems(kind: CosmeticKind, isSecret: boolean, week: number): ShopItemResponse[] {
  const ofRarity = (rarity: CosmeticRarity) =>
    shopItems.filter((item) => item.kind === kind && item.rarity === rarity)
  if (isSecret) return rotate(ofRarity('secret'), week)
  // There are few images, so every week has all of them.
  if (kind === 'avatar' || kind === 'cover') return [...new Set(rarities)].flatMap(ofRarity)
  // One item for each of the five places. Adding the place keeps the two rare ones apart: in week
  // 10 with five rare items they are at indexes 2 and 4. A rarity without items is skipped, and
  // later ones move up.
  return rarities.flatMap((rarity, place) => rotate(ofRarity(rarity), week + place).slice(0, 1))
}

function weeklyItems(week: number): ShopItemResponse[] {
  // Counts slots by letter, so secret and ordinary items of a kind are numbered separately. A slot
  // without an item disappears from the result.
  const taken = new Map<string, number>()
  return [...slots].flatMap((letter) => {
    const kind = kinds[letter.toLowerCase()] ?? 'frame'
    const place = taken.get(letter) ?? 0
    taken.set(letter, place + 1)
    return pickItems(kind, !(letter in kinds), week)[place] ?? []
  })
}

export function shopCatalog(world: World): ShopCatalogResponse {
  // Days 4 to 10 are week 0, and day 11 starts week 1.
  const week = Math.floor((moscowDay(world.now()) - firstMonday) / 7)
  const start = (of: number) => new Date(startOfMoscowDay(of * 7 + firstMonday)).toISOString()
  return {
    starts_at: start(week),
    expires_at: start(week + 1),
    server_time: world.date().toISOString(),
    items: weeklyItems(week),
  }
}

export function inventoryOf({ cosmetics: items, profile }: Account): ShopInventoryResponse {
  return { items, profile }
}

/** Completed orders, which makes repeated requests idempotent. */
const orders = stateSlice(() => new Set<string>())

function placeOrder(
  world: World,
  viewer: Account,
  order: ShopCheckoutRequest | ShopPurchaseRequest,
  execute: () => void,
): void {
  requireOwner(viewer, order.user_id)
  // The whole request is the key, so the same checkout_id with other items is a new order.
  const known = JSON.stringify(order)
  // Comes before the week check, so a repeated request still succeeds after the rotation.
  if (orders(world).has(known)) return
  if (order.starts_at !== shopCatalog(world).starts_at) {
    throw new ApiError(409, 'SHOP_ROTATION_EXPIRED')
  }
  execute()
  // Reached only if execute didn't throw: a failed order can be sent again.
  orders(world).add(known)
}

/** Buys the items of a set that the viewer doesn't own yet, and equips the whole set. */
export function checkOut(world: World, viewer: Account, order: ShopCheckoutRequest): void {
  placeOrder(world, viewer, order, () => {
    // Owned items are looked up first, since they may no longer be on sale.
    const items = order.cosmetic_ids.map((id) => ownedItem(viewer, id) ?? itemOnSale(world, id))
    // One item of each kind can be worn. The check precedes the payment, so a refused set costs
    // nothing; a repeated id is refused too.
    if (new Set(items.map(({ kind }) => kind)).size < items.length) {
      throw new ApiError(422, 'VALIDATION_ERROR')
    }
    buy(
      viewer,
      items.filter(({ id }) => !ownedItem(viewer, id)),
    )
    for (const item of items) applyItem(viewer, item.kind, item)
  })
}

export function purchase(world: World, viewer: Account, order: ShopPurchaseRequest): void {
  placeOrder(world, viewer, order, () => {
    // Unlike a checkout, a single purchase refuses an owned item and doesn't equip the new one.
    if (ownedItem(viewer, order.cosmetic_id)) throw new ApiError(409, 'SHOP_ALREADY_OWNED')
    buy(viewer, [itemOnSale(world, order.cosmetic_id)])
  })
}

export function equip(viewer: Account, { user_id, kind, cosmetic_id }: ShopEquipRequest): void {
  requireOwner(viewer, user_id)
  // Null takes the current item off, while undefined means that the viewer doesn't own it.
  const item = cosmetic_id === null ? null : ownedItem(viewer, cosmetic_id)
  if (item === undefined || (item && item.kind !== kind)) throw new ApiError(404, 'NOT_FOUND')
  applyItem(viewer, kind, item)
}

function requireOwner({ profile }: Account, userId: string): void {
  if (profile.id !== userId) throw new ApiError(403, 'SHOP_OWNER_CHANGED')
}

function ownedItem({ cosmetics: owned }: Account, id: string): CosmeticItemResponse | undefined {
  return owned.find((item) => item.id === id)
}

function itemOnSale(world: World, id: string): ShopItemResponse {
  const item = shopCatalog(world).items.find((known) => known.id === id)
  if (!item) throw new ApiError(409, 'SHOP_ITEM_UNAVAILABLE')
  return item
}

function buy(viewer: Account, items: CosmeticItemResponse[]): void {
  const price = items.reduce((sum, { price_coins }) => sum + (price_coins ?? 0), 0)
  const coin_balance = viewer.profile.coin_balance - price
  // Checked for the whole sum before anything changes, so a set is bought completely or not at
  // all.
  if (coin_balance < 0) throw new ApiError(409, 'SHOP_INSUFFICIENT_COINS')
  viewer.profile = { ...viewer.profile, coin_balance }
  viewer.cosmetics.push(...items)
}

function applyItem(viewer: Account, kind: CosmeticKind, item: CosmeticItemResponse | null): void {
  const { defaultAvatar, cover } = profileCosmeticsConfig
  // Only the entry of the given kind is merged into the profile. Without an item, avatar and cover
  // return to their defaults, and frame and name color become null.
  const looks = {
    avatar: { avatar: item?.url ?? defaultAvatar },
    cover: { cover: item?.url ?? cover },
    frame: { avatar_frame: item?.url ?? null },
    name_color: { name_color: item?.appearance ?? null },
  }
  viewer.profile = { ...viewer.profile, ...looks[kind] }
}
