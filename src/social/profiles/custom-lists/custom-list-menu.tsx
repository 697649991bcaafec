import { Check, Pencil, Trash2 } from 'lucide-react'
import type { CustomListResponse } from '@/shared/contracts/custom-lists.contract'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/dropdown-menu'
import { ActionsMenuIcon } from '@/shared/ui/icon'
import { CustomListNameDialog } from './custom-list-name-dialog'
import type { useCustomListEditing } from './use-custom-list-editing'

const renaming = {
  title: 'Переименовать список',
  description: 'Введите новое название для вашего списка.',
  submit: 'Сохранить',
  icon: Check,
}

interface CustomListMenuProps {
  list: CustomListResponse
  editing: ReturnType<typeof useCustomListEditing>
}

export function CustomListMenu({ list, editing }: CustomListMenuProps) {
  const { newName, setNewName } = editing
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
          <DropdownMenuItem onSelect={() => setNewName(list.name)}>
            <Pencil className="icon" />
            Переименовать
          </DropdownMenuItem>
          <DropdownMenuItem className="danger" onSelect={editing.handleDelete}>
            <Trash2 className="icon" />
            Удалить
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <CustomListNameDialog
        words={renaming}
        open={newName !== null}
        name={newName ?? list.name}
        saving={editing.isRenaming}
        onNameChange={setNewName}
        onSubmit={editing.handleRename}
        onClose={() => setNewName(null)}
      />
    </>
  )
}
