/*
 * Decides how much of a profile the viewer gets to see, going by the relationship that comes with
 * the profile. Two checks return a notice early; past them, the level, statistics, collection and
 * lists are put together. Each of these panels takes the username or the user id and gets no
 * profile data from here.
 */
import type { PublicProfileResponse } from '@/shared/contracts/profiles.contract'
import { ProfileCustomLists } from '@/social/profiles/custom-lists/profile-custom-lists'
import { PrivateProfileNotice } from '@/social/profiles/graph/private-profile-notice'
import { BlockedProfileNotice } from './blocked-profile-notice'
import { ProfileLevel } from './level/profile-level'
import { isApart } from './profile-access'
import { ProfileCollection } from './watching/profile-collection'
import { ProfileCompatibility } from './watching/profile-compatibility'
import { WatchStatsPanel } from './watching/watch-stats-panel'
import { YearInReviewBanner } from './year-in-review-banner'

interface ProfileContentProps {
  profile: PublicProfileResponse
  isOwnProfile: boolean
  /** The profile is being read again: the viewer may be shut out by now. */
  isRefreshing: boolean
}

/** What somebody shares, or why the viewer can't see it. */
export function ProfileContent({ profile, isOwnProfile, isRefreshing }: ProfileContentProps) {
  const relationship = profile.viewer_relationship
  // This check goes first, so that a viewer who is kept apart gets the blocked notice even when
  // the content is also closed to them.
  if (isApart(relationship)) return <BlockedProfileNotice profile={profile} />
  if (!relationship.can_view_profile_content) {
    return <PrivateProfileNotice followStatus={relationship.follow_status} />
  }
  const { id, username } = profile
  // The side panels look the user up by username and are left out when there is none. The main
  // column goes by id and stays. During a refresh the old content remains on view, marked as busy.
  return (
    <>
      {username && (
        <aside className="aside">
          <ProfileLevel username={username} historyUserId={isOwnProfile ? id : null} />
          <WatchStatsPanel username={username} />
        </aside>
      )}
      <div className="profile-main" aria-busy={isRefreshing}>
        {isOwnProfile && <YearInReviewBanner />}
        <ProfileCompatibility userId={profile.id} isOwnProfile={isOwnProfile} />
        <ProfileCollection userId={profile.id} isOwnProfile={isOwnProfile} />
        <ProfileCustomLists userId={profile.id} isOwnProfile={isOwnProfile} />
      </div>
    </>
  )
}
