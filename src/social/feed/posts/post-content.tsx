import { memo } from 'react'
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { PostActionBar } from './actions/post-action-bar'
import { PostMenu } from './actions/post-menu'
import { AuthorAvatar, AuthorIdentity } from './author'
import { LockedPostNotice } from './locked-post-notice'
import { PostAttachments } from './post-attachments'
import { PostBody } from './post-body'
import { VisibilityChip } from './post-visibility'
import { Timestamp } from './timestamp'

interface PostContentProps {
  post: AnyPostResponse
  /** Begins the ids of the author and of the text, for what is described by them. */
  id?: string
  onDeleted?: () => void
}

/**
 * A post as it stands on its own page and in lists; the two columns of a `post`. A long list is drawn again
 * with every change of the address, its posts only when they have changed.
 */
export const PostContent = memo(function PostContent({ post, id, onDeleted }: PostContentProps) {
  const { visibility } = post
  const { user } = useAuthSession()
  return (
    <>
      <AuthorAvatar author={post} />
      <div>
        <div className="post-head">
          <AuthorIdentity author={post} id={id && `${id}-author`} />
          <Timestamp at={post.created_at} />
          <VisibilityChip visibility={visibility} />
          {user?.id === post.user_id && (
            <PostMenu postId={post.id} visibility={visibility} onDeleted={onDeleted} />
          )}
        </div>
        {post.is_locked ? (
          <LockedPostNotice author={post} id={id && `${id}-text`} />
        ) : (
          <>
            <PostBody id={id && `${id}-text`}>{post.body}</PostBody>
            <PostAttachments attachments={post.attachments} />
            <PostActionBar post={post} />
          </>
        )}
      </div>
    </>
  )
})
