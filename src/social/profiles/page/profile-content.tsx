import { Library, MessageSquare } from 'lucide-react'
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { ErrorBoundary } from '@/shared/ui/feedback/error-boundary'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { ProfileCustomLists } from '../custom-lists/profile-custom-lists'
import { ProfileLevel } from '../level/profile-level'
import { type CollectionView, ProfileCollection } from '../watching/profile-collection'
import { ProfileCompatibility } from '../watching/profile-compatibility'
import { WatchStatsPanel } from '../watching/watch-stats-panel'
import { BlockedProfileNotice } from './blocked-profile-notice'
import { PrivateProfileNotice } from './private-profile-notice'
import { isBlockedEitherWay } from './profile-access'
import { YearInReviewBanner } from './year-in-review-banner'

const posts = onDemand(() => import('@/social/feed/profile-posts'))

type ContentTab = 'posts' | 'overview'
const tabs = [
  { key: 'posts' as const, label: 'Посты', icon: MessageSquare },
  { key: 'overview' as const, label: 'Коллекции', icon: Library },
]

interface ProfileView {
  tab: ContentTab
  /** The filter and length of the collection; reset when the tab changes. */
  collection?: CollectionView
}

interface ProfileContentProps {
  profile: PublicProfileResponse
  username: string
  isOwnProfile: boolean
  /** The profile is being refetched: the viewer may have lost access. */
  isRefreshing: boolean
}

/** The tabs and panels of a profile, or a notice why the viewer can't see them. */
export function ProfileContent(props: ProfileContentProps) {
  const { profile, username, isOwnProfile, isRefreshing } = props
  const { id, viewer_relationship: relationship } = profile
  const [{ tab, collection }, setView] = useHistoryState<ProfileView>('content', { tab: 'posts' })
  if (isBlockedEitherWay(relationship)) return <BlockedProfileNotice profile={profile} />
  if (!relationship.can_view_profile_content) {
    return <PrivateProfileNotice followStatus={relationship.follow_status} />
  }
  return (
    <>
      <aside className="aside">
        <ProfileLevel username={username} historyUserId={isOwnProfile ? id : null} />
        <WatchStatsPanel username={username} />
      </aside>
      <div className="profile-main" aria-busy={isRefreshing}>
        {isOwnProfile && <YearInReviewBanner />}
        <ProfileCompatibility userId={id} isOwnProfile={isOwnProfile} />
        <div>
          <TabStrip
            className="mb-5"
            variant="underline"
            items={tabs}
            activeKey={tab}
            onChange={(next) => setView({ tab: next })}
          />
          {tab === 'posts' ? (
            <Posts username={username} isOwnProfile={isOwnProfile} />
          ) : (
            <>
              <div className="stack peer">
                <ProfileCollection
                  userId={id}
                  isOwnProfile={isOwnProfile}
                  view={collection}
                  onViewChange={(next) => setView({ tab, collection: next })}
                />
                <ProfileCustomLists userId={id} isOwnProfile={isOwnProfile} />
              </div>
              {/* Both sections render nothing when they are empty. */}
              <div className="hidden peer-empty:block">
                <StatusPanel icon={Library} headingLevel="h2" title="Коллекций пока нет." />
              </div>
            </>
          )}
        </div>
      </div>
    </>
  )
}

function Posts(props: { username: string; isOwnProfile: boolean }) {
  return (
    <ErrorBoundary
      fallback={(retry) => <RetryAlert message="Не удалось загрузить посты." onRetry={retry} />}
    >
      <LazyPart
        code={posts}
        fallback={<div role="status" aria-label="Загрузка постов" className="bone h-48" />}
      >
        {({ ProfilePosts }) => <ProfilePosts {...props} />}
      </LazyPart>
    </ErrorBoundary>
  )
}
