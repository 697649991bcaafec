import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/button'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/dropdown-menu'
import { ActionsMenuIcon } from '@/shared/ui/icon'
import { useCommentDeletion } from './comment-actions'

export function CommentMenu({ postId, commentId }: { postId: string; commentId: string }) {
  const [confirming, setConfirming] = useState(false)
  const { deleteComment, isDeletingComment } = useCommentDeletion(postId, commentId, () =>
    setConfirming(false),
  )
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            aria-label="Действия с комментарием"
            disabled={isDeletingComment}
          >
            <ActionsMenuIcon className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem className="danger" onSelect={() => setConfirming(true)}>
            <Trash2 className="icon" />
            Удалить
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <ConfirmationDialog
        open={confirming}
        onOpenChange={setConfirming}
        title="Удалить комментарий?"
        confirmLabel="Удалить"
        confirmVariant="destructive"
        isPending={isDeletingComment}
        onConfirm={() => void deleteComment()}
      />
    </>
  )
}
