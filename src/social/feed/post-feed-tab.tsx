/*
 * Shows the feed according to the session status: a composer when there is a user, an error
 * notice, a sign-in prompt for guests, or the list of posts. The list is mounted while the session
 * is still loading and keeps its place in the tree, so signing in doesn't remount it. Posts
 * receive `openComments` through context. It writes the post's id to the URL, and the id read back
 * from there goes to the comment dialog, which is rendered whatever the status.
 */
import { FileText } from 'lucide-react'
import { useSearchParams } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { PostComposer } from './composer/post-composer'
import { useCursorPages } from './cursor-pagination'
import { FeedSkeleton } from './feed-skeleton'
import { OpenCommentsContext } from './posts/actions/comment-count'
import { PostCommentDialog } from './posts/post-comment-dialog'
import { PostFeedItem } from './posts/post-feed-item'
import { postFeed } from './posts/posts-api'
import { SessionError } from './session-error'

/**
 * The composer is keyed by the user's id, so a change of user mounts a new one and no draft state
 * passes from one user to the other.
 */
export function PostFeedTab() {
  const { status, user } = useAuthSession()
  const { openPostId, openComments, closeComments } = useCommentsParam()
  return (
    <>
      {user && <PostComposer key={user.id} />}
      {status === 'loading' && (
        // Reserves the composer's space: most visitors of this page are signed in.
        <div className="invisible [&_textarea]:visible">
          <PostComposer />
        </div>
      )}
      {status === 'error' && <SessionError />}
      {status === 'guest' && (
        <StatusPanel
          icon={FileText}
          headingLevel="h2"
          title="Войдите, чтобы читать ленту"
          description="Публичные посты по ссылке можно открыть без входа, а личная лента доступна после авторизации."
        />
      )}
      {(status === 'authenticated' || status === 'loading') && (
        <OpenCommentsContext value={openComments}>
          <PostFeed />
        </OpenCommentsContext>
      )}
      <PostCommentDialog postId={openPostId} onClose={closeComments} />
    </>
  )
}

/** The open comment dialog is part of the URL, so that it can be linked to and the back button closes it. */
function useCommentsParam() {
  // `get('post')` gives null without the parameter, and the dialog receives that null as its
  // `postId`.
  const [parameters, setParameters] = useSearchParams()
  return {
    openPostId: parameters.get('post'),
    openComments: (postId: string) =>
      setParameters((current) => {
        // Changes only `post`, so the other parameters of the URL survive. This navigation adds a
        // history entry, which the back button needs.
        current.set('post', postId)
        return current
      }),
    closeComments: () =>
      setParameters(
        (current) => {
          // Closing replaces the entry that opening added; otherwise the back button would open
          // the dialog again.
          current.delete('post')
          return current
        },
        { replace: true },
      ),
  }
}

function PostFeed() {
  const posts = useCursorPages(postFeed)
  return (
    <PagedList
      {...posts}
      keepsStaleData
      errorText="Не удалось загрузить посты."
      pending={<FeedSkeleton />}
      empty={
        <StatusPanel
          icon={FileText}
          headingLevel="h2"
          role="status"
          title="Постов пока нет"
          description="Напишите первый пост или подпишитесь на пользователей, чтобы видеть их мысли."
        />
      }
      renderItem={(post) => <PostFeedItem key={post.id} post={post} />}
      more="Ещё посты"
      loading="Загрузка…"
    />
  )
}
