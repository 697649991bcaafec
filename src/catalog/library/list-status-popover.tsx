/*
 * Joins the status button and its menu into one dropdown for a title. The hook owns the open
 * state, the library entry and the saving flag; the button displays them, and the menu's choices
 * go back to the hook's handlers. The content follows the read status, so the commands are offered
 * only after a successful read, and a failed one shows an alert built from the query.
 */
import { describeError } from '@/shared/api/errors/error-messages'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { ListStatusButton, type ListStatusVariant } from './list-status-button'
import { ListStatusMenu } from './list-status-menu'
import { useListStatusPopover } from './use-list-status-popover'

export interface ListStatusProps {
  anilistId: number
  variant?: ListStatusVariant
}

export function ListStatusPopover({ anilistId, variant = 'button' }: ListStatusProps) {
  // Open state is controlled from here, so the dropdown's own requests to open or close take
  // effect only if the hook accepts them.
  const menu = useListStatusPopover({ anilistId })
  const { readStatus, currentEntry, open, saving } = menu
  return (
    <DropdownMenu open={open} onOpenChange={menu.handleOpenChange}>
      <DropdownMenuTrigger
        asChild
        onClick={(event) => {
          // The trigger is above the card's link.
          event.preventDefault()
          // Cancelling the default keeps the browser from following the link; this keeps the click
          // from handlers further up the card.
          event.stopPropagation()
        }}
      >
        <ListStatusButton
          variant={variant}
          open={open}
          saving={saving}
          readStatus={readStatus}
          currentEntry={currentEntry}
        />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="w-55">
        {readStatus === 'success' && (
          <ListStatusMenu
            currentEntry={currentEntry}
            pendingReaction={menu.pendingReaction}
            disabled={saving}
            onStatusChange={menu.handleStatusChange}
            onReactionChange={menu.handleReactionChange}
            onRemove={menu.handleRemove}
          />
        )}
        {readStatus === 'error' && <QueryErrorAlert query={menu.listQuery} text={describeError} />}
        {readStatus === 'pending' && (
          <p role="status" className="hint p-2.5">
            Загружаем библиотеку…
          </p>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
