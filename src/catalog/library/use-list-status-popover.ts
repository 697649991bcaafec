/*
 * Holds the state of one title's status menu and runs its saves and removals. The library query
 * supplies the entry, local state keeps the open flag and a reaction waiting for a status, and a
 * scoped operation sends the changes and refreshes the list. User and title together form the
 * scope that both the operation and the local state are tied to.
 */
import { useState } from 'react'
import { availableData } from '@/shared/api/queries/available-data'
import { invalidateAnimeList } from '@/shared/api/queries/invalidation-rules'
import type { AnimeListStatus, AnimeReaction } from '@/shared/contracts/library.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { deleteAnimeListEntry, upsertAnimeListEntry, useAnimeListEntry } from './library-api'

interface MenuState {
  open: boolean
  /** A reaction to a title outside the library. It is saved together with a status, and lost when the menu closes. */
  pendingReaction: AnimeReaction | null
}

const closed: MenuState = { open: false, pendingReaction: null }

export function useListStatusPopover({ anilistId }: { anilistId: number }) {
  const session = useAuthSession()
  const scope =
    session.status === 'authenticated' ? JSON.stringify([session.user.id, anilistId]) : null
  const listQuery = useAnimeListEntry(anilistId)
  const { run, pending: saving } = useScopedOperation(scope, { refresh: invalidateAnimeList })

  const [{ open, pendingReaction }, setMenu] = useState(closed)
  const [shownFor, setShownFor] = useState(scope)
  // Setting state during render makes React render again before anything reaches the screen, so
  // the menu of the former user or title does not flash up open.
  if (shownFor !== scope) {
    setShownFor(scope)
    setMenu(closed)
  }

  const close = () => setMenu(closed)
  const setPendingReaction = (reaction: AnimeReaction | null) =>
    setMenu((menu) => ({ ...menu, pendingReaction: reaction }))
  const entry = availableData(listQuery)
  const currentEntry = entry ?? null

  return {
    listQuery,
    /** Data that was loaded before stays when a refetch fails. */
    readStatus: entry === undefined ? listQuery.status : ('success' as const),
    currentEntry,
    open,
    pendingReaction,
    saving,
    handleOpenChange(nextOpen: boolean) {
      // Requests to open or close are ignored during a save, which leaves the menu in place until
      // the operation has ended.
      if (!saving) setMenu((menu) => (nextOpen ? { ...menu, open: true } : closed))
    },
    handleStatusChange(status: AnimeListStatus) {
      // The key is left out when nothing is pending, because a null reaction is what the handler
      // below sends to clear one.
      const reaction = pendingReaction ? { reaction: pendingReaction } : {}
      const change = { anilist_id: anilistId, status, ...reaction }
      void run((signal) => upsertAnimeListEntry(change, { signal }), close)
    },
    handleReactionChange(reaction: AnimeReaction | null) {
      // Without an entry there is no status to attach the reaction to, so it is kept here and
      // nothing is sent.
      if (!currentEntry) {
        setPendingReaction(reaction)
        return
      }
      const change = { anilist_id: anilistId, reaction }
      void run(
        (signal) => upsertAnimeListEntry(change, { signal }),
        () => setPendingReaction(null),
      )
    },
    handleRemove() {
      void run((signal) => deleteAnimeListEntry(anilistId, { signal }), close)
    },
  }
}
