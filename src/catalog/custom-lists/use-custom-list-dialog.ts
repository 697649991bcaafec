/*
 * Holds the state and the actions of a dialog that adds one title to the viewer's lists or removes
 * it. Two reads supply the lists and the IDs of those that hold the title, and both kinds of
 * change go through one scoped operation that refreshes the lists. The membership read waits until
 * the dialog is open, so it counts as loading before that if nothing is cached.
 */
import { useMemo, useState } from 'react'
import { invalidateCustomLists } from '@/shared/api/refresh-after-change'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toast'
import {
  addCustomListEntry,
  createCustomList,
  removeCustomListEntry,
  useCustomListMembership,
  useMyCustomLists,
} from './custom-list-api'

/** The viewer's lists and which of them hold one title, and the one change at a time that is made to them. */
export function useCustomListDialog(animeId: number, open: boolean) {
  const session = useAuthSession()
  // Ties a change to one viewer and one title, and is null when nobody is signed in. JSON keeps
  // the two parts apart: user "a" and title 5 give ["a",5].
  const scope =
    session.status === 'authenticated' ? JSON.stringify([session.user.id, animeId]) : null
  const lists = useMyCustomLists()
  const membership = useCustomListMembership(animeId, open)
  // Empty while the membership has no data, which looks the same as a title in no list;
  // isContainingLoading tells the two apart.
  const selectedListIds = useMemo(() => new Set(membership.data), [membership.data])
  const { run, pending: isBusy } = useScopedOperation(scope, { refresh: invalidateCustomLists })

  const [creating, setCreating] = useState(false)
  const [newListName, setNewListName] = useState('')
  const [activeListId, setActiveListId] = useState<string | null>(null)
  const emptyForm = () => {
    setCreating(false)
    setNewListName('')
  }

  // Chooses between adding and removing by the loaded membership, so it throws until both reads
  // have succeeded. Without that check an unread membership would look empty and turn each toggle
  // into an addition. The returned text becomes the success toast.
  async function toggleEntry(listId: string, signal: AbortSignal): Promise<string> {
    if (!lists.isSuccess || !membership.isSuccess) {
      throw lists.error ?? membership.error ?? new Error('Списки ещё не загружены')
    }
    setActiveListId(listId)
    if (selectedListIds.has(listId)) {
      await removeCustomListEntry(listId, animeId, { signal })
      return 'Аниме удалено из списка'
    }
    await addCustomListEntry(listId, { anilist_id: animeId }, { signal })
    return 'Аниме добавлено в список'
  }

  return {
    creating,
    newListName,
    activeListId: isBusy ? activeListId : null,
    lists: lists.data ?? [],
    selectedListIds,
    isListsLoading: lists.isPending,
    isContainingLoading: membership.isPending,
    readError: lists.error ?? membership.error,
    retryReads() {
      void lists.refetch()
      void membership.refetch()
    },
    isBusy,
    setCreating,
    setNewListName,
    handleToggleList(listId: string) {
      void run(
        (signal) => toggleEntry(listId, signal),
        (done) => toast.success(done),
      )
    },
    handleCreateList() {
      // A creation belongs to no existing list. The ID of an earlier toggle would otherwise show
      // up again as the active one once isBusy is true.
      setActiveListId(null)
      void run(
        (signal) =>
          createCustomList({ name: newListName, initial_anilist_id: animeId }, { signal }),
        () => {
          // Runs on success only, so a failed creation leaves the typed name in place for another
          // try.
          emptyForm()
          toast.success('Список создан и аниме добавлено')
        },
      )
    },
    // Ignored during a change, so that a running creation keeps its form and name.
    resetCreationState() {
      if (!isBusy) emptyForm()
    },
  }
}
