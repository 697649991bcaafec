import { useQuery, useQueryClient } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { profileCosmeticsKey, shopKeys, socialKeys } from '@/shared/api/queries/query-keys'
import type {
  ShopCheckoutRequest,
  ShopEquipRequest,
  ShopInventoryResponse,
  ShopPurchaseRequest,
} from '@/shared/contracts/shop.contract'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import {
  checkoutShopSet,
  equipShopItem,
  purchaseShopItem,
  requireOwner,
  shopAccountQuery,
} from './shop-api'

type ShopCommand = ShopCheckoutRequest | ShopPurchaseRequest | ShopEquipRequest

function send(command: ShopCommand, signal: AbortSignal): Promise<ShopInventoryResponse> {
  if ('checkout_id' in command) return checkoutShopSet(command, signal)
  if ('purchase_id' in command) return purchaseShopItem(command, signal)
  return equipShopItem(command, signal)
}

/** The viewer's items and coins, and the commands that change them. */
export function useShopAccount() {
  const auth = useAuthSession()
  const queryClient = useQueryClient()
  const actorId = auth.user?.id ?? null
  const scope = sessionScopeKey(auth)
  const username = auth.user?.username
  const query = useQuery(shopAccountQuery(auth))
  const { run, pending } = useScopedOperation(actorId, {
    // A command may have succeeded although its response was lost. `refetchType` is "all" because the site header shows
    // the coins on every page.
    refresh: (client) =>
      Promise.all([
        invalidateQueries(client, { queryKey: shopKeys.account(scope), refetchType: 'all' }),
        actorId && invalidateQueries(client, { queryKey: profileCosmeticsKey(actorId) }),
        username &&
          invalidateQueries(client, { queryKey: socialKeys.publicProfile(username, scope) }),
      ]),
  })

  async function perform(command: ShopCommand, signal: AbortSignal): Promise<void> {
    try {
      const inventory = requireOwner(await send(command, signal), actorId)
      auth.acceptProfile(inventory.profile)
    } catch (error) {
      // Timers stop while the device is asleep, so only the server knows that the rotation is over.
      if (error instanceof AppError && error.code === 'SHOP_ROTATION_EXPIRED') {
        void invalidateQueries(queryClient, { queryKey: shopKeys.catalog })
      }
      throw error
    }
  }

  /** Errors are shown as toasts. */
  const execute = (command: ShopCommand, onComplete: () => void): Promise<boolean> =>
    run(async (signal, visit) => {
      await perform(command, signal)
      if (!visit.aborted) onComplete()
    })

  return { auth, actorId, query, execute, pending }
}

export type ShopAccount = ReturnType<typeof useShopAccount>
