/*
 * Renders a dropdown menu whose last item deletes, and the dialog that must be confirmed first.
 * Choosing "Удалить" only sets `confirming`; the command starts from the dialog. The dialog stands
 * beside the menu and not inside it, so it stays mounted when the menu closes.
 */
import { Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { ActionsMenuIcon } from '@/shared/ui/icons/icon'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'

interface ActionsMenuProps {
  label: string
  /** The title of the confirmation dialog. */
  question: string
  /**
   * Disables the menu button while a command runs, and is passed to the dialog as well.
   */
  isPending: boolean
  /** Calls `onDeleted` on success. */
  onDelete: (onDeleted: () => void) => void
  /** Other menu items, above "Удалить". */
  children?: ReactNode
}

/** The menu of a post or a comment. Deleting asks for confirmation. */
export function ActionsMenu(props: ActionsMenuProps) {
  const { label, question, isPending, onDelete, children } = props
  // Closing after a deletion is left to the callback given to `onDelete`. If the deletion fails,
  // the callback isn't called and the dialog stays open for another try.
  const [confirming, setConfirming] = useState(false)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon" aria-label={label} disabled={isPending}>
            <ActionsMenuIcon className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {children}
          <DropdownMenuItem className="danger" onSelect={() => setConfirming(true)}>
            <Trash2 className="icon" />
            Удалить
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <ConfirmationDialog
        open={confirming}
        onOpenChange={setConfirming}
        title={question}
        confirmLabel="Удалить"
        confirmVariant="destructive"
        isPending={isPending}
        onConfirm={() => onDelete(() => setConfirming(false))}
      />
    </>
  )
}
