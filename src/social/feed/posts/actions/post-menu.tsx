/*
 * Fills the shared actions menu with a choice of visibility and connects its deletion to the
 * post's commands. Both commands share one `isPending`, so the menu is disabled while either runs.
 */
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import {
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
} from '@/shared/ui/overlays/dropdown-menu'
import { postVisibilityOptions } from '../post-visibility'
import { ActionsMenu } from './actions-menu'
import { usePostActions } from './post-actions'

/**
 * Sets the order of the choices in the menu, and is the source of their values.
 */
const postVisibilityOrder: readonly PostVisibility[] = ['public', 'followers']

interface PostMenuProps {
  postId: string
  visibility: PostVisibility
  /**
   * Called only after a successful deletion; lists may leave it out.
   */
  onDeleted?: (() => void) | undefined
}

/** The author's menu: visibility and deletion. */
export function PostMenu({ postId, visibility, onDeleted }: PostMenuProps) {
  const { deletePost, updateVisibility, isPending } = usePostActions(postId)
  return (
    <ActionsMenu
      label="Действия с постом"
      question="Удалить пост?"
      isPending={isPending}
      onDelete={(close) =>
        deletePost(() => {
          // The dialog closes before the caller is told, because the caller may then take the
          // whole post off the page.
          close()
          onDeleted?.()
        })
      }
    >
      <DropdownMenuLabel>Видимость</DropdownMenuLabel>
      <DropdownMenuRadioGroup
        value={visibility}
        onValueChange={(chosen) => {
          // Choosing the current value sends nothing. The cast holds because the items take their
          // values from `postVisibilityOrder`. The mark follows the `visibility` prop, so it moves
          // when the post's data does.
          if (chosen !== visibility) void updateVisibility(chosen as PostVisibility)
        }}
      >
        {postVisibilityOrder.map((option) => {
          const { label, icon: OptionIcon } = postVisibilityOptions[option]
          return (
            <DropdownMenuRadioItem key={option} value={option}>
              <OptionIcon className="icon" />
              {label}
            </DropdownMenuRadioItem>
          )
        })}
      </DropdownMenuRadioGroup>
      <DropdownMenuSeparator />
    </ActionsMenu>
  )
}
