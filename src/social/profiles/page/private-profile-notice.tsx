import { Lock } from 'lucide-react'
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

/** Replaces a private profile's content for users who don't follow it. */
export function PrivateProfileNotice({ followStatus }: { followStatus: SocialFollowStatus }) {
  return (
    <StatusPanel
      icon={Lock}
      headingLevel="h2"
      title="Приватный профиль"
      description={
        followStatus === 'pending'
          ? 'Заявка на подписку уже отправлена. Когда пользователь её одобрит, вы сможете видеть профиль и писать ему сообщения.'
          : 'Подпишитесь на пользователя и дождитесь одобрения заявки, чтобы видеть профиль и писать ему сообщения.'
      }
    />
  )
}
