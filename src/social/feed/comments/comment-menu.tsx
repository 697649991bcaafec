import { ActionsMenu } from '../posts/actions/actions-menu'
import { useCommentDeletion } from './comment-actions'

export function CommentMenu({ postId, commentId }: { postId: string; commentId: string }) {
  const { deleteComment, isDeletingComment } = useCommentDeletion(postId, commentId)
  return (
    <ActionsMenu
      label="Действия с комментарием"
      question="Удалить комментарий?"
      isPending={isDeletingComment}
      onDelete={deleteComment}
    />
  )
}
