/*
 * Shows the activity feed to signed-in users, a request to sign in to guests, and an error if the
 * session check failed. While the session is still loading, the list is rendered already.
 */
import { UsersRound } from 'lucide-react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { FeedSkeleton } from '../feed-skeleton'
import { SessionError } from '../session-error'
import { useActivityFeed } from './activity-api'
import { ActivityEventCard } from './activity-event-card'

export function ActivityFeedTab() {
  const { status } = useAuthSession()
  // Hooks can't be called conditionally, so this runs for guests as well, before the early
  // returns.
  const activity = useActivityFeed()
  if (status === 'guest') {
    return <p className="text-muted-foreground">Войдите, чтобы читать ленту активности.</p>
  }
  if (status === 'error') return <SessionError />
  // The spread passes the paging state and callbacks from `useActivityFeed` on unchanged. The
  // props after it win over fields of the same name.
  return (
    <PagedList
      {...activity}
      keepsStaleData
      errorText="Не удалось загрузить ленту активности."
      pending={<FeedSkeleton />}
      empty={
        <StatusPanel
          icon={UsersRound}
          headingLevel="h2"
          role="status"
          title="Здесь пока тихо"
          description="Подпишитесь на других пользователей, чтобы видеть их реакции, отзывы и обновления списков в своей ленте."
        />
      }
      renderItem={(event) => <ActivityEventCard key={event.id} event={event} />}
      more="Ещё события"
      loading="Загрузка…"
    />
  )
}
