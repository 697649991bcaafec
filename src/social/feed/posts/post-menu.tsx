/*
 * Renders the menu with which an author changes who sees a post, or deletes it. A chosen
 * visibility is sent at once, while the delete item only opens a confirmation, whose button starts
 * the deletion. Both actions share the flags of one `usePostActions` call. Authorship isn't
 * checked here, so the caller renders the menu only on the viewer's own posts.
 */
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { Button } from '@/shared/ui/button'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/dropdown-menu'
import { ActionsMenuIcon } from '@/shared/ui/icon'
import { usePostActions } from './post-actions'
import { postVisibilityOptions } from './post-visibility'

/**
 * The order of the radio items. The compiler doesn't notice a missing value: a new visibility has
 * to be added here too, or the menu won't offer it.
 */
const postVisibilityOrder: readonly PostVisibility[] = ['public', 'followers']

interface PostMenuProps {
  postId: string
  visibility: PostVisibility
  onDeleted?: (() => void) | undefined
}

/** Who sees the post, and its end. For its author alone. */
export function PostMenu({ postId, visibility, onDeleted }: PostMenuProps) {
  const [confirming, setConfirming] = useState(false)
  // The callback closes the confirmation before it calls `onDeleted`.
  const { deletePost, updateVisibility, pending, available } = usePostActions(postId, () => {
    setConfirming(false)
    onDeleted?.()
  })
  // Disables the items as well as the trigger, because the menu may already be open when the flag
  // changes.
  const disabled = pending || !available
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon" aria-label="Действия с постом" disabled={disabled}>
            <ActionsMenuIcon className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuLabel>Видимость</DropdownMenuLabel>
          <DropdownMenuRadioGroup
            value={visibility}
            onValueChange={(chosen) => {
              // Choosing the current visibility again sends nothing. The cast holds because the
              // items take their values from `postVisibilityOrder`.
              if (chosen !== visibility) void updateVisibility(chosen as PostVisibility)
            }}
          >
            {postVisibilityOrder.map((option) => {
              // Renamed with a capital letter, since JSX reads a lowercase tag as an HTML element.
              const { label, icon: OptionIcon } = postVisibilityOptions[option]
              return (
                <DropdownMenuRadioItem key={option} value={option} disabled={disabled}>
                  <OptionIcon className="icon" />
                  {label}
                </DropdownMenuRadioItem>
              )
            })}
          </DropdownMenuRadioGroup>
          <DropdownMenuSeparator />
          <DropdownMenuItem
            className="danger"
            disabled={disabled}
            onSelect={() => setConfirming(true)}
          >
            <Trash2 className="icon" />
            Удалить
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <ConfirmationDialog
        open={confirming}
        onOpenChange={setConfirming}
        title="Удалить пост?"
        confirmLabel="Удалить"
        confirmVariant="destructive"
        isPending={pending}
        onConfirm={() => void deletePost()}
      />
    </>
  )
}
