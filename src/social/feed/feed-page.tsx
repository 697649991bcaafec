/*
 * Lays out the feed page: a heading, a tab strip and the chosen tab's content. The tab is read
 * from and changed through useHistoryState, and the strip and the content both follow that one
 * value.
 */
import { Activity, MessageSquare } from 'lucide-react'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { ActivityFeedTab } from './activity/activity-feed-tab'
import { PostFeedTab } from './post-feed-tab'
import './feed.css'

type FeedTab = 'posts' | 'activity'

/**
 * The literal types let setTab accept these keys as FeedTab.
 */
const tabs = [
  { key: 'posts' as const, label: 'Посты', icon: MessageSquare },
  { key: 'activity' as const, label: 'Активность', icon: Activity },
]

export function FeedPage() {
  // Only the chosen tab is mounted, so switching unmounts the other with its component state.
  const [tab, setTab] = useHistoryState<FeedTab>('tab', 'posts')
  return (
    <PageContainer className="page-read feed">
      <div className="page-top pb-3">
        <h1 className="type-page">Лента</h1>
        <p>Посты и обновления людей, на которых вы подписаны</p>
      </div>
      <TabStrip
        variant="underline"
        className="mb-5"
        items={tabs}
        activeKey={tab}
        onChange={setTab}
      />
      {tab === 'posts' ? <PostFeedTab /> : <ActivityFeedTab />}
    </PageContainer>
  )
}
