import { useState } from 'react'
import { createCustomList } from '@/catalog/custom-lists/custom-list-api'
import { invalidateCustomLists } from '@/shared/api/refresh-after-change'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/** The name of a list to come, null while none is asked for, and its creation for `editor`, a user's id. */
export function useCustomListCreation(editor: string | null) {
  const { run, pending } = useScopedOperation(editor, { refresh: invalidateCustomLists })
  const [newName, setNewName] = useState<string | null>(null)
  return {
    newName,
    setNewName,
    savingCreation: pending,
    handleCreate() {
      if (newName === null) return
      void run(
        (signal) => createCustomList({ name: newName }, { signal }),
        () => {
          setNewName(null)
          toast.success('Список создан')
        },
      )
    },
  }
}
