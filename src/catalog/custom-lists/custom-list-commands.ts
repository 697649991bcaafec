/*
 * Ties the requests that change custom lists to a session and a query client. Each command passes
 * its request through `change` to `changeAndRefresh`, which first requires a session user and
 * afterwards invalidates the cached custom lists, even when the request has failed. The hook takes
 * the session and the client from the component it is called in.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import type { ApiRequestOptions } from '@/shared/api/client'
import { invalidateCustomLists } from '@/shared/api/refresh-after-change'
import type {
  CustomListCreateRequest,
  CustomListEntryRequest,
} from '@/shared/contracts/custom-lists.contract'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { changeAndRefresh } from '../change-and-refresh'
import {
  addCustomListEntry,
  createCustomList,
  deleteCustomList,
  removeCustomListEntry,
  renameCustomList,
} from './custom-list-api'

/** The changes to the viewer's lists. */
export function customListCommands(session: AuthSessionState, queryClient: QueryClient) {
  const refresh = () => invalidateCustomLists(queryClient)
  // Takes a function rather than a promise, so that the session is checked before the request
  // starts. The command's result is handed back to the caller once the refresh has settled.
  const change = <Result>(command: () => Promise<Result>) =>
    changeAndRefresh(session, command, refresh)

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

/**
 * Needs a `QueryClientProvider` above it. The commands keep the session of the render that made
 * them.
 */
export function useCustomListMutations() {
  return customListCommands(useAuthSession(), useQueryClient())
}
