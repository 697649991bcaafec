/*
 * Lets the viewer try on cosmetics, one kind at a time, and buy the set. The parent holds the
 * selection, the active kind and the catalog, and the dialog asks for changes through callbacks.
 * It keeps only two things itself: whether the original profile is previewed, and how the dialog
 * ended. The inventory from the account query marks owned items in the choices and reduces the
 * total in the checkout.
 */
import { useState } from 'react'
import type { CosmeticItemResponse, CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { ShopCatalogResponse } from '@/shared/contracts/shop.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { Button } from '@/shared/ui/controls/button'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { FittingRoomLayout } from '../cosmetics/profile-appearance-preview'
import { type Cart, fittingRoomItems } from './fitting-room-cart'
import { FittingRoomCheckout } from './fitting-room-checkout'
import { FittingRoomPreview } from './fitting-room-preview'
import { ShopCosmeticChoices } from './shop-cosmetic-choices'
import { previewNickname } from './shop-labels'
import type { ShopAccount } from './use-shop-account'

interface FittingRoomDialogProps {
  /**
   * Also the key of the list of choices, so switching the kind mounts a new list instead of
   * reusing the state of the last one.
   */
  activeKind: CosmeticKind
  onKindChange: (kind: CosmeticKind) => void
  catalogLoading: boolean
  onReloadCatalog: () => void
  items: Cart
  /**
   * While undefined, the choices are replaced by a loading text or a retry button. The preview
   * still shows the selected items.
   */
  catalog: ShopCatalogResponse | undefined
  account: ShopAccount
  onRemove: (kind: CosmeticKind) => void
  onSelect: (item: CosmeticItemResponse) => void
  onReset: () => void
  onClose: () => void
  /** Called in place of `onClose` after a purchase. */
  onComplete: () => void
}

/** Combines cosmetic items, previews them on the viewer's profile, buys them and equips them. */
export function FittingRoomDialog(props: FittingRoomDialogProps) {
  const { activeKind, catalog, account, items, onSelect, onRemove } = props
  const { query, pending } = account
  const { user } = account.auth
  // Previews the profile without the selected items. The selection is kept and is still what the
  // checkout buys.
  const [original, setOriginal] = useState(false)
  // Null while the dialog is open. Setting it starts the closing and records which callback the
  // parent gets at the end.
  const [outcome, setOutcome] = useState<'left' | 'bought' | null>(null)
  // Empty until the inventory has loaded, so items look unowned until then. The checkout waits for
  // the query before it allows a purchase.
  const owned = query.data?.items ?? []
  const ownedIds = new Set(owned.map(({ id }) => id))
  // One lookup is enough because the selection has at most one item of a kind.
  const selected = items.find(({ kind }) => kind === activeKind)

  // Choosing the selected item again takes it off. Either way the preview returns to the selected
  // set, or the change wouldn't be visible.
  function choose(item: CosmeticItemResponse) {
    setOriginal(false)
    if (item.id === selected?.id) onRemove(activeKind)
    else onSelect(item)
  }

  // Keeps Escape and outside clicks from closing the dialog during a purchase. The close button is
  // disabled separately.
  const preventWhilePending = (event: Event) => {
    if (pending) event.preventDefault()
  }
  // Closing has two steps. The outcome closes the dialog, and onClosed then calls onComplete after
  // a purchase or onClose otherwise, so the parent is told once the dialog has closed.
  return (
    <Dialog
      open={outcome === null}
      onOpenChange={() => setOutcome('left')}
      onClosed={outcome === 'bought' ? props.onComplete : props.onClose}
    >
      <DialogContent
        className="fitting"
        onEscapeKeyDown={preventWhilePending}
        onInteractOutside={preventWhilePending}
      >
        <DialogHeader>
          <DialogTitle>Примерочная</DialogTitle>
          <DialogClose disabled={pending} />
          <DialogDescription className="sr-only">
            Примерка и покупка оформления профиля
          </DialogDescription>
        </DialogHeader>
        <FittingRoomLayout
          activeKind={activeKind}
          onKindChange={props.onKindChange}
          original={original}
          onOriginalChange={setOriginal}
          disabled={pending}
          preview={<FittingRoomPreview items={original ? [] : items} profile={user} />}
        >
          {catalog ? (
            <ShopCosmeticChoices
              key={activeKind}
              items={fittingRoomItems(activeKind, catalog, owned)}
              ownedIds={ownedIds}
              selectedId={selected?.id ?? null}
              avatar={
                items.find(({ kind }) => kind === 'avatar')?.url ??
                user?.avatar ??
                profileCosmeticsConfig.defaultAvatar
              }
              name={previewNickname(user)}
              disabled={pending}
              onSelect={choose}
            />
          ) : (
            <div className="fitting-wait" role="status">
              {props.catalogLoading ? (
                'Загружаем предметы…'
              ) : (
                <Button variant="outline" onClick={props.onReloadCatalog}>
                  Повторить загрузку предметов
                </Button>
              )}
            </div>
          )}
        </FittingRoomLayout>
        <FittingRoomCheckout
          items={items}
          ownedIds={ownedIds}
          catalog={catalog}
          account={account}
          onReset={() => {
            // The parent's reset clears only the selection, so the local preview switch has to be
            // put back here.
            setOriginal(false)
            props.onReset()
          }}
          onComplete={() => setOutcome('bought')}
        />
      </DialogContent>
    </Dialog>
  )
}
