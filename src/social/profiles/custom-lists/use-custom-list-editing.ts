import { useState } from 'react'
import { deleteCustomList, renameCustomList } from '@/catalog/custom-lists/custom-list-api'
import { invalidateCustomLists } from '@/shared/api/refresh-after-change'
import type { CustomListResponse } from '@/shared/contracts/custom-lists.contract'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/** Renames and deletes one list, one at a time, for `editor`: the id of its owner, or null. */
export function useCustomListEditing({ id, name }: CustomListResponse, editor: string | null) {
  const { run, pending } = useScopedOperation(editor && JSON.stringify([editor, id]), {
    refresh: invalidateCustomLists,
  })
  const [command, setCommand] = useState<'rename' | 'delete'>()
  const [newName, setNewName] = useState<string | null>(null)
  return {
    /** Null while no other name is asked for. */
    newName,
    setNewName,
    isRenaming: pending && command === 'rename',
    isDeleting: pending && command === 'delete',
    handleRename() {
      if (pending || newName === null) return
      if (normalizeNameText(newName) === name) {
        setNewName(null)
        return
      }
      setCommand('rename')
      void run(
        (signal) => renameCustomList(id, newName, { signal }),
        () => {
          setNewName(null)
          toast.success('Список переименован')
        },
      )
    },
    handleDelete() {
      if (pending) return
      setCommand('delete')
      void run(async (signal) => {
        await deleteCustomList(id, { signal })
        // The card leaves together with the list, and can't be told afterwards.
        toast.success('Список удалён')
      })
    },
  }
}
