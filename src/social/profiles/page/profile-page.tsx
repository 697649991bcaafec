import { UserSearch } from 'lucide-react'
import { useParams } from 'react-router'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { usePublicProfile } from '@/shared/identity/profile-api'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  homeLink,
  StatusActions,
  StatusPanel,
  StatusScreen,
} from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { useLinkedAccountNotice } from '../linked-accounts/use-linked-account-notice'
import { ProfileContent } from './profile-content'
import { ProfileCover, ProfileHeader } from './profile-header'
import { ProfileLayout, ProfileSkeleton } from './profile-layout'

export function ProfilePage() {
  const { username = '' } = useParams()
  const { user } = useAuthSession()
  useLinkedAccountNotice()
  // The key resets the page's state for another viewer or another profile.
  return <Profile key={`${username} ${user?.id}`} username={username} />
}

function Profile({ username }: { username: string }) {
  const { status, user } = useAuthSession()
  const query = usePublicProfile(username)
  const profile = availableData(query)
  if (status === 'error') return null
  if (query.isPending) return <ProfileSkeleton />
  if (isNotFoundError(query.error)) return <ProfileNotFound username={username} />

  const problem = (
    <QueryErrorAlert
      query={query}
      text={(error) => `Не удалось загрузить профиль: ${describeError(error)}`}
    />
  )
  if (!profile) return <PageContainer>{problem}</PageContainer>
  const isOwnProfile = profile.id === user?.id
  return (
    <ProfileLayout cover={<ProfileCover cover={profile.cover} />}>
      {problem}
      <ProfileHeader profile={profile} isOwnProfile={isOwnProfile} />
      <ProfileContent
        profile={profile}
        username={profile.username ?? username}
        isOwnProfile={isOwnProfile}
        isRefreshing={query.isFetching}
      />
    </ProfileLayout>
  )
}

function ProfileNotFound({ username }: { username: string }) {
  return (
    <StatusScreen>
      <StatusPanel
        icon={UserSearch}
        title="Пользователь не найден"
        description={`Профиль @${username} не существует. Проверьте имя пользователя или вернитесь на главную.`}
        actions={<StatusActions primary={homeLink} />}
      />
    </StatusScreen>
  )
}
