/*
 * Keeps the state of a custom list page: the list, whether the viewer owns it and the title
 * awaiting confirmation. requestRemoveEntry stores an id, handleRemoveEntry sends the removal for
 * it, and cancelRemoval or the end of the removal clears it.
 */
import { useState } from 'react'
import { removeCustomListEntry, useCustomListDetail } from '@/catalog/custom-lists/custom-list-api'
import { availableData } from '@/shared/api/available-data'
import { invalidateCustomLists } from '@/shared/api/refresh-after-change'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'

/** One list, and the removal of its titles by its owner: asked for first, then carried out. */
export function useCustomListPageState(listId: string) {
  const { status: authStatus, user } = useAuthSession()
  const listQuery = useCustomListDetail(listId)
  const list = availableData(listQuery)
  const isOwnList = user !== null && list?.user_id === user.id

  // The scope changes with either the user or the list. JSON keeps the two ids apart whatever
  // characters they contain, and without a user the scope is null.
  const { run, pending } = useScopedOperation(user && JSON.stringify([user.id, listId]), {
    refresh: invalidateCustomLists,
  })
  const [deletingId, setDeletingId] = useState<number | null>(null)
  return {
    list,
    listQuery,
    user,
    authStatus,
    isOwnList,
    deletingId: isOwnList ? deletingId : null,
    isRemovingEntry: pending,
    requestRemoveEntry: setDeletingId,
    cancelRemoval: () => setDeletingId(null),
    handleRemoveEntry() {
      // The stored id isn't cleared when ownership changes, so ownership is checked here as well
      // as in the returned deletingId.
      if (deletingId === null || !isOwnList) return
      void run(
        (signal) => removeCustomListEntry(listId, deletingId, { signal }),
        () => {
          setDeletingId(null)
          toast.success('Аниме удалено из списка')
        },
      )
    },
  }
}
