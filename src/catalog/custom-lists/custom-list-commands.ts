import type { QueryClient } from '@tanstack/react-query'
import type { ApiRequestOptions } from '@/shared/api/client'
import { invalidateCustomLists } from '@/shared/api/query-keys'
import type {
  CustomListCreateRequest,
  CustomListEntryRequest,
} from '@/shared/contracts/custom-lists.contract'
import { type AuthSessionState, requireSessionUser } from '@/shared/session/session-scope'
import {
  addCustomListEntry,
  createCustomList,
  deleteCustomList,
  removeCustomListEntry,
  renameCustomList,
} from './custom-list-api'

/** The changes to the viewer's lists. Each settles, well or badly, once the lists on screen are new. */
export function customListCommands(session: AuthSessionState, queryClient: QueryClient) {
  async function change<Result>(command: () => Promise<Result>): Promise<Result> {
    try {
      requireSessionUser(session)
      return await command()
    } finally {
      await invalidateCustomLists(queryClient)
    }
  }

  return {
    createList: (params: CustomListCreateRequest, options?: ApiRequestOptions) =>
      change(() => createCustomList(params, options)),
    updateList: ({ listId, name }: { listId: string; name: string }, options?: ApiRequestOptions) =>
      change(() => renameCustomList(listId, name, options)),
    deleteList: (listId: string, options?: ApiRequestOptions) =>
      change(() => deleteCustomList(listId, options)),
    addEntry: (
      { listId, data }: { listId: string; data: CustomListEntryRequest },
      options?: ApiRequestOptions,
    ) => change(() => addCustomListEntry(listId, data, options)),
    removeEntry: (
      { listId, anilistId }: { listId: string; anilistId: number },
      options?: ApiRequestOptions,
    ) => change(() => removeCustomListEntry(listId, anilistId, options)),
  }
}
