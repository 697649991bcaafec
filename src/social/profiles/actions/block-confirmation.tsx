import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import type { useBlockMutations } from './use-social-action'
import type { useUserActionConfirm } from './use-user-action-confirm'

interface BlockConfirmationProps {
  username: string
  isBlocked: boolean
  blocking: ReturnType<typeof useBlockMutations>
  confirm: ReturnType<typeof useUserActionConfirm>
}

/** Asks before somebody is blocked, or let near again. */
export function BlockConfirmation(props: BlockConfirmationProps) {
  const { username, isBlocked, blocking, confirm } = props
  return (
    <ConfirmationDialog
      open={confirm.open}
      onOpenChange={confirm.setOpen}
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
      isPending={blocking.pending}
      onConfirm={async () => {
        if (await (isBlocked ? blocking.unblock() : blocking.block())) confirm.setOpen(false)
      }}
    />
  )
}
