/*
 * Shows a modal with a tab strip and one paged list of people. The parent owns both the open state
 * and the active tab, so the dialog reports changes through callbacks and keeps no state of its
 * own. The active tab selects a query definition and a matching row component, and a shared
 * generic list runs that query and hands the result to PagedList. Followers and following depend
 * on the username, while requests and blocked users are read for the session alone.
 */
import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import type { SocialUserResponse } from '@/shared/contracts/social-graph.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { PagedList } from '@/shared/ui/lists/paged-list'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import {
  blockedUsersQuery,
  followersQuery,
  followingQuery,
  pendingRequestsQuery,
  type socialListQuery,
} from './social-graph-api'
import './social-graph-dialog.css'
import { type SocialGraphTab, socialGraphTabs } from './social-graph-tabs'
import { BlockedUserRow, FollowRequestRow, SocialUserRow } from './user-rows'

interface SocialGraphDialogProps {
  username: string
  isOwnProfile: boolean
  open: boolean
  /**
   * Must be one of the tabs the strip shows: ownerOnly filters the strip alone, and ActiveList
   * renders whichever tab it is given.
   */
  activeTab: SocialGraphTab
  onActiveTabChange: (tab: SocialGraphTab) => void
  onClose: () => void
}

/** Followers and followed users; on the viewer's own profile also follow requests and blocked users. */
export function SocialGraphDialog(props: SocialGraphDialogProps) {
  // The dialog calls onOpenChange with the wanted state. Just the false case is passed on, as
  // onClose, because opening is up to the parent through the open prop.
  const { username, isOwnProfile, open, activeTab, onActiveTabChange, onClose } = props
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <DialogContent className="social-dialog" aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Подписки и подписчики</DialogTitle>
          <DialogClose />
        </DialogHeader>
        <TabStrip
          variant="underline"
          className="min-[17rem]:grid min-[17rem]:grid-cols-2"
          items={socialGraphTabs.filter(({ ownerOnly }) => isOwnProfile || !ownerOnly)}
          activeKey={activeTab}
          onChange={onActiveTabChange}
        />
        <div className="social-list">
          <ActiveList key={activeTab} tab={activeTab} username={username} />
        </div>
      </DialogContent>
    </Dialog>
  )
}

/**
 * The caller keys this component by tab, so a switch mounts a new list and no component state
 * carries over from the previous tab. The switch covers the whole SocialGraphTab union, which is
 * why no default branch is needed.
 */
function ActiveList({ tab, username }: { tab: SocialGraphTab; username: string }) {
  const session = useAuthSession()
  switch (tab) {
    case 'followers':
    case 'following': {
      // Both tabs return the same item type, so they differ just in the query builder. With tab
      // 'following' and username 'anna', this becomes followingQuery(session, 'anna').
      const list = (tab === 'followers' ? followersQuery : followingQuery)(session, username)
      const renderRow = (user: SocialUserResponse) => <SocialUserRow key={user.id} user={user} />
      return <SocialList tab={tab} list={list} renderRow={renderRow} />
    }
    case 'pending':
      return (
        <SocialList
          tab={tab}
          list={pendingRequestsQuery(session)}
          renderRow={(request) => <FollowRequestRow key={request.id} request={request} />}
        />
      )
    // Blocked users have the same shape as followers but get their own row, which offers
    // unblocking in place of following.
    case 'blocked':
      return (
        <SocialList
          tab={tab}
          list={blockedUsersQuery(session)}
          renderRow={(user) => <BlockedUserRow key={user.id} user={user} />}
        />
      )
  }
}

interface SocialListProps<Item> {
  tab: SocialGraphTab
  /**
   * Derived from the query builder, so the item type of the query and the argument of renderRow
   * cannot drift apart.
   */
  list: ReturnType<typeof socialListQuery<Item>>
  renderRow: (item: Item) => ReactNode
}

/**
 * The reset handler clears this query back to its initial state and loads it again from the first
 * page. Matching is exact, so other cached lists whose keys merely begin with the same parts are
 * left alone.
 */
function SocialList<Item>({ tab, list, renderRow }: SocialListProps<Item>) {
  const queryClient = useQueryClient()
  const query = useInfiniteQuery(list)
  // The text comes from the same table as the tab labels. The optional chaining is there because
  // find may return undefined as far as the type checker knows.
  const empty = socialGraphTabs.find(({ key }) => key === tab)?.empty
  return (
    <PagedList
      query={query}
      keepsStaleData
      reset={() => void queryClient.resetQueries({ queryKey: list.queryKey, exact: true })}
      pending={
        <div className="grid justify-items-center py-10">
          <Spinner label="Загрузка списка" />
        </div>
      }
      empty={<p className="py-10 text-center text-muted-foreground">{empty}</p>}
      renderItem={renderRow}
      more="Показать ещё"
      loading="Загрузка..."
    />
  )
}
