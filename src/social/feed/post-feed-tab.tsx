import { FileText } from 'lucide-react'
import { useSearchParams } from 'react-router'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { PostComposer } from './composer/post-composer'
import { useCursorPages } from './cursor-pagination'
import { FeedSkeleton, SessionError } from './feed-skeleton'
import { OpenCommentsContext } from './posts/actions/comment-count'
import { PostCommentDialog } from './posts/post-comment-dialog'
import { PostFeedItem } from './posts/post-feed-item'
import { postFeed } from './posts/posts-api'

export function PostFeedTab() {
  const { status, user } = useAuthSession()
  const { openPostId, openComments, closeComments } = useCommentsInAddress()
  return (
    <>
      {user && <PostComposer key={user.id} />}
      {status === 'loading' && (
        // Most who come here are signed in: the composer has its place before that is certain.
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

/** The post whose comment dialog is open stands in the address, so that a link leads to it and Back closes it. */
function useCommentsInAddress() {
  const [parameters, setParameters] = useSearchParams()
  return {
    openPostId: parameters.get('post'),
    openComments: (postId: string) =>
      setParameters((current) => {
        current.set('post', postId)
        return current
      }),
    closeComments: () =>
      setParameters(
        (current) => {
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
