/*
 * Connects the actions menu to the deletion of one comment. The menu hands its close function to
 * onDelete, and that function is called only from deleteComment's callback.
 */
import { ActionsMenu } from '../posts/actions/actions-menu'
import { useCommentDeletion } from './comment-actions'

interface CommentMenuProps {
  postId: string
  commentId: string
  onDeleted: (() => void) | undefined
}

export function CommentMenu({ postId, commentId, onDeleted }: CommentMenuProps) {
  const { deleteComment, isDeletingComment } = useCommentDeletion(postId, commentId)
  return (
    <ActionsMenu
      label="Действия с комментарием"
      question="Удалить комментарий?"
      isPending={isDeletingComment}
      onDelete={(close) =>
        deleteComment(() => {
          // The menu closes first, because onDeleted may remove the whole comment, and this menu
          // with it.
          close()
          onDeleted?.()
        })
      }
    />
  )
}
