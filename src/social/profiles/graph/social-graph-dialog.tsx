/*
 * Puts the social lists of a profile into a modal, with tabs to move between them. Open state and
 * active tab live in the parent and come back to it through callbacks. For the active tab, a query
 * definition, an empty-list text and a row renderer are chosen here, and SocialList does the
 * loading and paging with them.
 */
import type { SocialUserResponse } from '@/shared/contracts/social-graph.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Dialog, DialogClose, DialogContent, DialogHeader, DialogTitle } from '@/shared/ui/dialog'
import { TabStrip } from '@/shared/ui/tab-strip'
import {
  blockedUsersQuery,
  followersQuery,
  followingQuery,
  pendingRequestsQuery,
} from './social-graph-queries'
import { type SocialGraphTab, socialGraphTabs } from './social-graph-tabs'
import { SocialList } from './social-list'
import { BlockedUserRow, FollowRequestRow, SocialUserRow } from './social-rows'

interface SocialGraphDialogProps {
  username: string
  /**
   * Decides whether the ownerOnly tabs appear in the strip. Without it, four tabs shrink to
   * followers and following. The list below does not repeat this test, so activeTab has to agree
   * with it.
   */
  isOwnProfile: boolean
  open: boolean
  activeTab: SocialGraphTab
  onActiveTabChange: (tab: SocialGraphTab) => void
  onClose: () => void
}

/** The people around somebody, one list at a time; the viewer's own requests and blocks among them. */
export function SocialGraphDialog(props: SocialGraphDialogProps) {
  // The parent is told about closing alone: onOpenChange(false) leads to onClose, and true is
  // ignored because the open prop controls opening.
  const { username, isOwnProfile, open, activeTab, onActiveTabChange, onClose } = props
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <DialogContent className="people-dialog" aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Подписки и подписчики</DialogTitle>
          <DialogClose />
        </DialogHeader>
        <TabStrip
          variant="underline"
          className="grid grid-cols-2"
          items={socialGraphTabs.filter(({ ownerOnly }) => isOwnProfile || !ownerOnly)}
          activeKey={activeTab}
          onChange={onActiveTabChange}
        />
        <div className="people">
          <ActiveList key={activeTab} tab={activeTab} username={username} />
        </div>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Keyed by tab in the dialog, so changing tabs mounts a new list rather than reusing the one on
 * screen. The session comes from the hook and goes into each query builder, since the cached lists
 * are separated by session scope.
 */
function ActiveList({ tab, username }: { tab: SocialGraphTab; username: string }) {
  const session = useAuthSession()
  // SocialList requires a string, while find may return undefined by its type, hence the fallback.
  const empty = socialGraphTabs.find(({ key }) => key === tab)?.empty ?? ''
  switch (tab) {
    case 'followers':
    case 'following': {
      // The two builders have the same signature and item type, so one branch serves both tabs.
      // The row is keyed by user id here because SocialList adds no keys itself.
      const list = (tab === 'followers' ? followersQuery : followingQuery)(session, username)
      const renderRow = (user: SocialUserResponse) => <SocialUserRow key={user.id} user={user} />
      return <SocialList list={list} empty={empty} renderRow={renderRow} />
    }
    // The username is not used for this tab or the blocked one: both belong to the signed-in
    // viewer. The key is the id of the request, not of the follower.
    case 'pending':
      return (
        <SocialList
          list={pendingRequestsQuery(session)}
          empty={empty}
          renderRow={(request) => <FollowRequestRow key={request.id} request={request} />}
        />
      )
    case 'blocked':
      return (
        <SocialList
          list={blockedUsersQuery(session)}
          empty={empty}
          renderRow={(user) => <BlockedUserRow key={user.id} user={user} />}
        />
      )
  }
}
