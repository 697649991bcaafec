import { Pencil } from 'lucide-react'
import { useState } from 'react'
import type {
  AccountProfileResponse,
  ProfileCosmeticChoice,
} from '@/shared/contracts/profiles.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'
import { OwnedCosmeticPicker } from '../cosmetics/owned-cosmetic-picker'
import { useProfileCosmetics } from '../cosmetics/use-profile-cosmetics'
import './profile-image-chooser.css'
import { ImageUploadButton } from '../cosmetics/image-upload-button'

interface ProfileImageChooserProps {
  user: AccountProfileResponse
  /** The name in the form, not saved yet. */
  name: string
  disabled: boolean
  value: ProfileCosmeticChoice | null
  onChange: (choice: ProfileCosmeticChoice | null) => void
}

/** The avatar as a button that opens the viewer's avatars. */
export function ProfileImageChooser(props: ProfileImageChooserProps) {
  const { user, name, disabled, value, onChange } = props
  const [open, setOpen] = useState(false)
  const { query, upload, uploading } = useProfileCosmetics(user, 'avatar', open)
  const owned = query.data?.items.filter((item) => item.kind === 'avatar')
  const image = owned?.find(({ id }) => id === value?.asset_id)?.url ?? user.avatar

  function choose(choice: ProfileCosmeticChoice | null) {
    onChange(choice)
    setOpen(false)
  }

  return (
    <Dialog open={open} onOpenChange={(next) => !uploading && setOpen(next)}>
      <DialogTrigger className="pick-avatar" aria-label="Изменить аватар" disabled={disabled}>
        <UserAvatar
          avatar={image}
          name={name || undefined}
          sizes="6rem"
          loading="eager"
          fallbackSize="xl"
        />
        <Pencil className="icon" />
      </DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Выбрать аватар</DialogTitle>
          <DialogClose disabled={uploading} />
        </DialogHeader>
        {query.isPending && <p role="status">Загрузка инвентаря…</p>}
        <QueryErrorAlert query={query} text="Не удалось загрузить инвентарь" />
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
          <ImageUploadButton
            disabled={disabled || uploading}
            uploading={uploading}
            onFile={(file) => upload(file, () => choose(null))}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}
