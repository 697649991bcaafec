import { Lock } from 'lucide-react'
import type { SocialFollowStatus } from '@/shared/contracts/profiles.contract'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'

/** Stands in the place of everything that a private person keeps for followers. */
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
