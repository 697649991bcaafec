import { describeError } from '@/shared/api/error-texts'
import { Button } from '@/shared/ui/button'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '@/shared/ui/dropdown-menu'
import { ListStatusButton, type ListStatusVariant } from './list-status-button'
import { ListStatusMenu } from './list-status-menu'
import { useListStatusPopover } from './use-list-status-popover'

export interface ListStatusProps {
  anilistId: number
  variant?: ListStatusVariant
}

/** Shows where a title stands in the viewer's library, and changes it. */
export function ListStatusPopover({ anilistId, variant = 'button' }: ListStatusProps) {
  const menu = useListStatusPopover({ anilistId })
  const { readStatus, currentEntry, open, saving } = menu
  return (
    <DropdownMenu open={open} onOpenChange={menu.handleOpenChange}>
      <DropdownMenuTrigger
        asChild
        onClick={(event) => {
          // The trigger lies over a card's link.
          event.preventDefault()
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
        {readStatus === 'error' && <ReadFailure query={menu.listQuery} />}
        {readStatus === 'pending' && (
          <p role="status" className="hint p-2.5">
            Загружаем библиотеку…
          </p>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

type Query = ReturnType<typeof useListStatusPopover>['listQuery']

/** A component of its own: if every card read the query's error, each refetch would draw all cards again. */
function ReadFailure({ query }: { query: Query }) {
  return (
    <div role="alert" className="grid gap-2 p-2.5">
      <p className="error">{describeError(query.error)}</p>
      <Button
        variant="outline"
        size="sm"
        disabled={query.isFetching}
        onClick={() => void query.refetch()}
      >
        Повторить
      </Button>
    </div>
  )
}
