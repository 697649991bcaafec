import {
  validateShopCatalog,
  validateShopCheckoutRequest,
  validateShopEquipRequest,
  validateShopInventory,
  validateShopPurchaseRequest,
} from '@/shared/contracts/shop.contract'
import type { Area } from '../api'
import { requireViewer } from '../people/accounts'
import { checkOut, equip, inventoryOf, purchase, shopCatalog } from './shop'

export const area: Area = (api) => {
  api.on('get', '/shop', { reply: validateShopCatalog }, ({ world }) => shopCatalog(world))

  const reply = validateShopInventory
  api.on('get', '/me/shop', { reply }, (call) => inventoryOf(requireViewer(call)))

  api.on('post', '/me/shop/checkout', { body: validateShopCheckoutRequest, reply }, (call) => {
    const viewer = requireViewer(call)
    checkOut(call.world, viewer, call.body)
    return inventoryOf(viewer)
  })

  api.on('post', '/me/shop/purchases', { body: validateShopPurchaseRequest, reply }, (call) => {
    const viewer = requireViewer(call)
    purchase(call.world, viewer, call.body)
    return inventoryOf(viewer)
  })

  api.on('put', '/me/shop/equipment', { body: validateShopEquipRequest, reply }, (call) => {
    const viewer = requireViewer(call)
    equip(viewer, call.body)
    return inventoryOf(viewer)
  })
}
