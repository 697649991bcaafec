/*
 * Lets a user pick an avatar or cover from owned images, with the current picture itself serving
 * as the button that opens the dialog. The choice is a draft held by the parent: picking reports
 * it through onChange and closes the dialog. The picture shown is derived from that draft, the
 * loaded inventory and the saved profile. Administrators also get an upload button, and a running
 * upload blocks selection and closing.
 */
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { absoluteImageUrl } from '@/shared/api/image-url'
import type {
  AccountProfileResponse,
  ProfileCosmeticChoice,
} from '@/shared/contracts/profiles.contract'
import { profileCosmeticsConfig } from '@/shared/contracts/tables/profiles'
import { UserAvatar } from '@/shared/identity/user-avatar'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/dialog'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { OwnedCosmeticPicker } from './owned-cosmetic-picker'
import { type ProfileImageKind, useProfileCosmetics } from './use-profile-cosmetics'
import './profile-image-chooser.css'
import { UploadButton } from './upload-button'

/**
 * Keyed by the image kind. The same kind also picks the field of the user and the CSS class, so
 * its values have to match the field names.
 */
const words = {
  avatar: { trigger: 'Изменить аватар', title: 'Выбрать аватар' },
  cover: { trigger: 'Изменить обложку', title: 'Выбрать обложку' },
}

interface ProfileImageChooserProps {
  user: AccountProfileResponse
  /** The name as it is being typed. */
  name: string
  kind: ProfileImageKind
  disabled: boolean
  /**
   * Null means that no owned item is chosen in the draft, and the picture saved in the profile is
   * shown.
   */
  value: ProfileCosmeticChoice | null
  onChange: (choice: ProfileCosmeticChoice | null) => void
}

/** The avatar or the cover as a button, which opens what the viewer owns of the kind. */
export function ProfileImageChooser(props: ProfileImageChooserProps) {
  const { user, name, kind, disabled, value, onChange } = props
  const [open, setOpen] = useState(false)
  // The hook is told whether the dialog is open, and its uploading flag feeds the guards below.
  const { query, upload, uploading } = useProfileCosmetics(user, kind, open)
  // Stays undefined until the inventory has data, which is why the picker waits for owned as well
  // as for success.
  const owned = query.data?.items.filter((item) => item.kind === kind)
  // A chosen item wins if its id is found among the owned ones. With no choice, or before the
  // inventory is there, the saved image stands in, so the button is not left without its picture.
  // The picker then marks the item whose url equals this image, so a saved picture is shown as
  // selected even when the draft is null.
  const image = owned?.find(({ id }) => id === value?.asset_id)?.url ?? user[kind]

  // Called by the picker with an item, and after an upload with null, which drops an earlier draft
  // so that the profile's own image shows.
  function choose(choice: ProfileCosmeticChoice | null) {
    onChange(choice)
    // Sets the state directly, past the uploading test in onOpenChange. That test ignores Escape
    // and outside clicks during an upload, while the upload's own callback must still be able to
    // close the dialog.
    setOpen(false)
  }

  // An empty typed name is replaced with ||, not ??, because clearing the field gives an empty
  // string rather than null. The avatar then gets undefined, and the picker a sample name.
  return (
    <Dialog open={open} onOpenChange={(next) => !uploading && setOpen(next)}>
      <DialogTrigger
        className={`pick-${kind}`}
        aria-label={words[kind].trigger}
        disabled={disabled}
      >
        {kind === 'avatar' ? (
          <UserAvatar
            avatar={image}
            name={name || undefined}
            sizes="6rem"
            loading="eager"
            fallbackSize="xl"
          />
        ) : (
          <ResponsiveImage
            src={absoluteImageUrl(image)}
            alt=""
            className="cover"
            style={{ aspectRatio: profileCosmeticsConfig.coverAspect }}
          />
        )}
        <Pencil className="icon" />
      </DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>{words[kind].title}</DialogTitle>
          <DialogClose disabled={uploading} />
        </DialogHeader>
        {query.isPending && <p role="status">Загрузка инвентаря…</p>}
        {query.isError && (
          <RetryAlert message="Не удалось загрузить инвентарь" onRetry={() => query.refetch()} />
        )}
        {query.isSuccess && owned && (
          <OwnedCosmeticPicker
            items={owned}
            selected={owned.find(({ url }) => url === image)?.id ?? null}
            name={name || 'Твой ник'}
            avatar={user.avatar}
            disabled={disabled || uploading}
            onSelect={choose}
          />
        )}
        {user.is_admin && (
          <UploadButton
            disabled={disabled || uploading}
            uploading={uploading}
            onFile={(file) => upload(file, () => choose(null))}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}
