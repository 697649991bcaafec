/*
 * The actions menu on a list's card, for renaming and deleting. Renaming is handled here by a
 * dialog that sends the request itself, while deletion is left to the card through `onDelete`. The
 * dialog stands beside the menu and not inside it, so it stays mounted when the menu closes.
 */
import { Check, Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { renameCustomList } from '@/catalog/custom-lists/custom-list-api'
import type { CustomListResponse } from '@/shared/contracts/custom-lists.contract'
import { ActionsMenuIcon } from '@/shared/ui/icons/icon'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { CustomListNameDialog } from './custom-list-name-dialog'

/**
 * Turns the shared name dialog into one for renaming; creation passes its own set of labels.
 */
const renameLabels = {
  title: 'Переименовать список',
  description: 'Введите новое название для вашего списка.',
  submit: 'Сохранить',
  icon: Check,
  successText: 'Список переименован',
}

interface CustomListMenuProps {
  list: CustomListResponse
  /**
   * Called as soon as the item is chosen; the menu asks for no confirmation.
   */
  onDelete: () => void
}

export function CustomListMenu({ list, onDelete }: CustomListMenuProps) {
  // Kept above both the menu and the dialog, since one opens the other.
  const [isRenaming, setRenaming] = useState(false)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger
          className="poster-badge"
          aria-label={`Действия со списком «${list.name}»`}
        >
          <ActionsMenuIcon className="icon icon-sm" />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={() => setRenaming(true)}>
            <Pencil className="icon" />
            Переименовать
          </DropdownMenuItem>
          <DropdownMenuItem className="danger" onSelect={onDelete}>
            <Trash2 className="icon" />
            Удалить
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <CustomListNameDialog
        labels={renameLabels}
        open={isRenaming}
        currentName={list.name}
        save={(name, signal) => renameCustomList(list.id, name, { signal })}
        onClose={() => setRenaming(false)}
      />
    </>
  )
}
