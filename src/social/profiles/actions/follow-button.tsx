import { LoaderCircle } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { Button } from '@/shared/ui/controls/button'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import './follow-button.css'
import { useFollowMutations } from './use-social-action'

/** What ends it, by how far the viewer has come. */
const endings = {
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
  /** In a list of people it is small, and as wide as its neighbours above and below. */
  presentation?: 'default' | 'profile' | undefined
}

export function FollowButton(props: FollowButtonProps) {
  const { username, followStatus, presentation = 'default' } = props
  const { available, pending, follow, unfollow } = useFollowMutations(username)
  const [open, setOpen] = useState(false)
  // Stays as it was asked while the dialog fades, though the status has changed by then.
  const [ending, setEnding] = useState(endings.accepted)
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
        // It keeps the focus, and becomes the way back.
        aria-disabled={pending}
        aria-busy={pending}
        onClick={() => {
          if (followStatus === 'none') {
            void follow()
            return
          }
          setEnding(endings[followStatus])
          setOpen(true)
        }}
      >
        {pending && <LoaderCircle className="icon spin absolute" />}
        <span className={pending ? 'opacity-0' : undefined}>{labels[followStatus]}</span>
      </Button>
      <ConfirmationDialog
        open={open}
        onOpenChange={setOpen}
        title={ending.title}
        description={
          <>
            {ending.before}
            <b>@{username}</b>
            {ending.after}
          </>
        }
        confirmLabel={ending.confirm}
        confirmVariant="destructive"
        isPending={pending}
        onConfirm={async () => {
          if (await unfollow()) setOpen(false)
        }}
      />
    </>
  )
}

/** Under a mouse it says what a click does. On a touch screen it always says so, because nothing can hover there. */
function FollowingLabel() {
  return (
    <span className="following">
      <span>Подписаны</span>
      <span>Отписаться</span>
    </span>
  )
}
