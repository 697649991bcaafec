import { UserLock } from 'lucide-react'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { BanIcon } from '@/shared/ui/icons/icon'
import { UnblockButton } from '../actions/unblock-button'

/** Replaces a profile's content when the viewer has blocked the user, or the other way round. */
export function BlockedProfileNotice({ profile }: { profile: PublicProfileResponse }) {
  const { username } = profile
  if (!profile.viewer_relationship.is_blocking) {
    return (
      <StatusPanel
        icon={UserLock}
        headingLevel="h2"
        title="Профиль недоступен"
        description="Этот пользователь ограничил вам доступ к своему профилю."
      />
    )
  }
  const subject = username ? `@${username}` : 'этот профиль'
  return (
    <StatusPanel
      icon={BanIcon}
      headingLevel="h2"
      title="Пользователь заблокирован"
      description={`Вы скрыли ${subject}. Разблокируйте пользователя, если хотите снова видеть его профиль и действия.`}
      actions={
        <div className="status-actions">
          <UnblockButton username={username} />
        </div>
      }
    />
  )
}
