/*
 * Shows one post in full and, unless it is locked, its comments below. A signed-in viewer gets the
 * comment form and a guest a prompt to sign in; while the session is loading or has failed,
 * neither is shown, but the comments still are. `onDeleted` is only handed down to the post's
 * content.
 */
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { CommentForm } from '../comments/comment-form'
import { CommentsSection } from '../comments/comments-section'
import { PostContent } from '../posts/post-content'

interface PostDetailProps {
  post: AnyPostResponse
  onDeleted: () => void
}

/** A post with its comments. */
export function PostDetail({ post, onDeleted }: PostDetailProps) {
  // Without a user `user?.id` is undefined and doesn't equal the id of the post's author, so only
  // the author may delete other people's comments.
  const { status, user } = useAuthSession()
  return (
    <>
      <article className="post cursor-auto border-0">
        <PostContent post={post} onDeleted={onDeleted} />
      </article>
      {!post.is_locked && (
        <>
          <div className="mb-5 border-b border-border pb-5">
            {status === 'authenticated' && <CommentForm postId={post.id} />}
            {status === 'guest' && (
              <p className="text-muted-foreground">Войдите, чтобы лайкать и комментировать.</p>
            )}
          </div>
          <CommentsSection postId={post.id} canDeleteAnyComment={user?.id === post.user_id} />
        </>
      )}
    </>
  )
}
