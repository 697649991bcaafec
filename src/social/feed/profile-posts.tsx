/*
 * Shows one user's posts on their profile, with the composer above them when the profile is the
 * viewer's own. The list and the comment dialog meet in `commentedId`: its setter goes down
 * through `OpenCommentsContext`, an id opens the dialog for that post, and null closes it.
 */
import { FileText } from 'lucide-react'
import { useState } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { PostComposer } from './composer/post-composer'
import { OpenCommentsContext } from './posts/actions/comment-count'
import { PostCommentDialog } from './posts/post-comment-dialog'
import { PostFeedItem } from './posts/post-feed-item'
import { useUserPosts } from './posts/posts-api'
import { SessionError } from './session-error'
import './feed.css'

interface ProfilePostsProps {
  username: string
  isOwnProfile: boolean
}

/** The posts of one user, on their profile page. */
export function ProfilePosts({ username, isOwnProfile }: ProfilePostsProps) {
  // A failed session check replaces the list with an error, since the posts are loaded for a
  // particular viewer. `user` is also needed for the composer, whose key is the user's id: after a
  // change of account it starts with fresh state.
  const { status, user } = useAuthSession()
  const posts = useUserPosts(username)
  // One dialog serves the whole list and sits outside it, so it stays mounted when the items
  // change.
  const [commentedId, setCommentedId] = useState<string | null>(null)
  return (
    <>
      <section className="feed">
        {isOwnProfile && user && <PostComposer key={user.id} />}
        <OpenCommentsContext value={setCommentedId}>
          {status === 'error' ? (
            <SessionError />
          ) : (
            <PagedList
              {...posts}
              keepsStaleData
              errorText="Не удалось загрузить посты."
              pending={
                <div role="status" aria-label="Загрузка постов" className="bone mt-5 h-48" />
              }
              empty={
                <StatusPanel
                  icon={FileText}
                  headingLevel="h2"
                  role="status"
                  title={isOwnProfile ? 'Здесь появятся ваши посты.' : 'Постов пока нет.'}
                />
              }
              renderItem={(post) => <PostFeedItem key={post.id} post={post} />}
              more="Ещё посты"
              loading="Загрузка…"
            />
          )}
        </OpenCommentsContext>
      </section>
      <PostCommentDialog postId={commentedId} onClose={() => setCommentedId(null)} />
    </>
  )
}
