/*
 * Lays out one post: its author, time and visibility in the head, then either the locked notice or
 * the text, attachments and actions. `is_locked` decides between the two, and the body and
 * attachments are read only when it is false. The session serves only to find out whether the
 * viewer wrote the post.
 */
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
  /** The prefix of the author's and the text's ids, for `aria-describedby`. */
  id?: string
  /**
   * Passed on to the author's menu. `memo` compares props by identity, so an inline function here
   * would render the post again each time.
   */
  onDeleted?: () => void
}

/** A post in a list or on its own page. Memoized: lists render again with every change of the URL. */
export const PostContent = memo(function PostContent({ post, id, onDeleted }: PostContentProps) {
  const { visibility } = post
  // For a guest `user?.id` is undefined, which matches no author, so the menu stays out.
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
