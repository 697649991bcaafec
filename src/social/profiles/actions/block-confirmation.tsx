/*
 * A confirmation dialog whose text, button style and command depend on whether the user is already
 * blocked. The parent owns the open state; this component asks it to close after the command has
 * succeeded.
 */
import { useState } from 'react'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import { useBlockMutations } from './use-social-action'

interface BlockConfirmationProps {
  username: string
  isBlocked: boolean
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Asks for confirmation, then blocks or unblocks the user. */
export function BlockConfirmation(props: BlockConfirmationProps) {
  const { username, open, onOpenChange } = props
  const { pending, block, unblock } = useBlockMutations(username)
  // The dialog keeps its text while it fades out, although the status has changed.
  const [isBlocked, setBlocked] = useState(props.isBlocked)
  // Setting state during render updates the text before it is painted. While a command is pending
  // or the dialog is closed, the old value stays, so a successful block doesn't turn the text into
  // the unblock question.
  if (open && !pending && isBlocked !== props.isBlocked) setBlocked(props.isBlocked)
  return (
    <ConfirmationDialog
      open={open}
      onOpenChange={onOpenChange}
      title={isBlocked ? 'Разблокировать пользователя?' : 'Заблокировать пользователя?'}
      description={
        isBlocked ? (
          <>
            Пользователь <b>@{username}</b> снова сможет видеть ваш профиль и взаимодействовать с
            ним по правилам приватности.
          </>
        ) : (
          <>
            После блокировки <b>@{username}</b> не сможет видеть ваш профиль и взаимодействовать с
            вами.
          </>
        )
      }
      confirmLabel={isBlocked ? 'Разблокировать' : 'Заблокировать'}
      confirmVariant={isBlocked ? 'default' : 'destructive'}
      isPending={pending}
      onConfirm={async () => {
        // Both commands resolve to false on failure, which leaves the dialog open for another
        // attempt.
        if (await (isBlocked ? unblock() : block())) onOpenChange(false)
      }}
    />
  )
}
