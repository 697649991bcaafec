import { LoaderCircle } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import './follow-button.css'
import { useFollowMutations } from './use-social-action'

/** The confirmation dialog for unfollowing, or for withdrawing a follow request. */
const unfollowDialogs = {
  pending: {
    title: 'Отменить заявку?',
    before: 'Запрос на подписку для ',
    after: ' будет отменён.',
    confirm: 'Отменить заявку',
  },
  accepted: {
    title: 'Отписаться?',
    before: 'Вы перестанете видеть обновления пользователя ',
    after: ' в своей социальной ленте.',
    confirm: 'Отписаться',
  },
}

const labels: Record<SocialFollowStatus, ReactNode> = {
  none: 'Подписаться',
  pending: 'Заявка отправлена',
  accepted: <FollowingLabel />,
}

interface FollowButtonProps {
  username: string | null
  followStatus: SocialFollowStatus
  /** "default" is the small button in lists of users, where all have the same width. */
  presentation?: 'default' | 'profile' | undefined
}

export function FollowButton(props: FollowButtonProps) {
  const { username, followStatus, presentation = 'default' } = props
  const { available, pending, follow, unfollow } = useFollowMutations(username)
  const [open, setOpen] = useState(false)
  // The dialog keeps its text while it fades out, although the status has changed.
  const [dialog, setDialog] = useState(unfollowDialogs.accepted)
  if (!available) return null

  const isInList = presentation === 'default'
  const filled = isInList ? 'secondary' : 'default'
  return (
    <>
      <Button
        variant={followStatus === 'none' ? filled : 'outline'}
        size={isInList ? 'sm' : undefined}
        className={
          isInList ? 'w-32 px-2 sm:w-44' : 'flex-1 lg:w-48 lg:flex-none lg:max-[70rem]:w-40'
        }
        // `disabled` would lose focus.
        aria-disabled={pending}
        aria-busy={pending}
        onClick={() => {
          if (followStatus === 'none') {
            void follow()
            return
          }
          setDialog(unfollowDialogs[followStatus])
          setOpen(true)
        }}
      >
        {pending && <LoaderCircle className="icon spin absolute" />}
        <span className={pending ? 'opacity-0' : undefined}>{labels[followStatus]}</span>
      </Button>
      <ConfirmationDialog
        open={open}
        onOpenChange={setOpen}
        title={dialog.title}
        description={
          <>
            {dialog.before}
            <b>@{username}</b>
            {dialog.after}
          </>
        }
        confirmLabel={dialog.confirm}
        confirmVariant="destructive"
        isPending={pending}
        onConfirm={async () => {
          if (await unfollow()) setOpen(false)
        }}
      />
    </>
  )
}

/** On hover it says what a click does. Touch screens have no hover, so there it always does. */
function FollowingLabel() {
  return (
    <span className="following">
      <span>Подписаны</span>
      <span>Отписаться</span>
    </span>
  )
}
