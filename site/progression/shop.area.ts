/*
 * Binds the shop's HTTP routes to the functions that hold its rules. The catalog is open to
 * everyone, while the /me routes first require a viewer and answer with the viewer's inventory.
 */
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
  api.on('get', '/shop', { response: validateShopCatalog }, ({ world }) => shopCatalog(world))

  const response = validateShopInventory
  api.on('get', '/me/shop', { response }, (call) => inventoryOf(requireViewer(call)))

  api.on('post', '/me/shop/checkout', { body: validateShopCheckoutRequest, response }, (call) => {
    const viewer = requireViewer(call)
    checkOut(call.world, viewer, call.body)
    // Read only after the order has run: buying and equipping replace the profile object, so an
    // inventory taken earlier would show the old balance and looks.
    return inventoryOf(viewer)
  })

  api.on('post', '/me/shop/purchases', { body: validateShopPurchaseRequest, response }, (call) => {
    const viewer = requireViewer(call)
    purchase(call.world, viewer, call.body)
    return inventoryOf(viewer)
  })

  api.on('put', '/me/shop/equipment', { body: validateShopEquipRequest, response }, (call) => {
    const viewer = requireViewer(call)
    equip(viewer, call.body)
    return inventoryOf(viewer)
  })
}
