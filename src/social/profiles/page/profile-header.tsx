import { CalendarDays, Lock } from 'lucide-react'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { ProfileActions } from '../actions/profile-actions'
import { EditProfileButton } from '../editor/edit-profile-button'
import { SocialCounters } from '../followers/social-counters'
import { isBlockedEitherWay } from './profile-access'

export function ProfileCover({ cover }: { cover: string }) {
  return (
    <ResponsiveImage
      src={absoluteImageUrl(cover)}
      alt="Обложка"
      className="cover"
      loading="eager"
      fetchPriority="high"
    />
  )
}

interface ProfileHeaderProps {
  profile: PublicProfileResponse
  isOwnProfile: boolean
}

/** The avatar, name, bio and follower counts, with the buttons to follow or edit. */
export function ProfileHeader({ profile, isOwnProfile }: ProfileHeaderProps) {
  const { username, name, bio } = profile
  const isOpen = !isBlockedEitherWay(profile.viewer_relationship)
  const joined = new Date(profile.created_at).toLocaleDateString('ru-RU', {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
  })
  return (
    <header className="profile-head">
      <UserAvatar
        avatar={profile.avatar}
        frame={profile.avatar_frame}
        name={name ?? undefined}
        fallbackSize="lg"
        sizes="(min-width: 1024px) 10rem, (min-width: 640px) 6rem, 5rem"
        loading="eager"
      />
      <div className="profile-top">
        <div className="profile-name">
          <h1 className="type-page">
            <UserName appearance={profile.name_color}>{name ?? 'Без имени'}</UserName>
            <UserBadges badges={profile.badges} />
          </h1>
          <p>
            {username && `@${username}`}
            {profile.is_private && (
              <span className="chip">
                <Lock className="icon icon-xs" />
                Приватный
              </span>
            )}
          </p>
        </div>
        {isOwnProfile && (
          <div className="profile-action">
            <EditProfileButton />
          </div>
        )}
        {!isOwnProfile && isOpen && username && (
          <div className="profile-action">
            <ProfileActions
              username={username}
              followStatus={profile.viewer_relationship.follow_status}
            />
          </div>
        )}
      </div>
      {isOpen && bio ? (
        <p className="type-read whitespace-pre-line wrap-anywhere" dir="auto">
          {bio}
        </p>
      ) : (
        isOwnProfile && <p className="text-muted-foreground">Расскажите немного о себе...</p>
      )}
      <div className="counters">
        <span className="joined">
          <CalendarDays className="icon icon-sm" />
          На Vantik с {joined}
        </span>
        {username && (
          <SocialCounters
            username={username}
            profile={profile}
            isOwnProfile={isOwnProfile}
            interactive={isOpen}
          />
        )}
      </div>
    </header>
  )
}
