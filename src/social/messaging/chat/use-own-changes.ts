import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'
import { refreshQueries } from '@/shared/api/refresh'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

interface ChatPage<Message> {
  items: Message[]
}

/** What the viewer has done in a chat. */
export type OwnChange<Message> = { said: Message } | { deletedId: string }

export function withOwnChange<Message extends { id: string }, Page extends ChatPage<Message>>(
  page: Page,
  change: OwnChange<Message>,
): Page {
  const { items } = page
  if ('deletedId' in change) {
    return { ...page, items: items.filter(({ id }) => id !== change.deletedId) }
  }
  const isThere = items.some(({ id }) => id === change.said.id)
  return isThere ? page : { ...page, items: [...items, change.said] }
}

interface OwnChangesOptions<Cached, Message> {
  /** Of the chat's messages. */
  queryKey: QueryKey
  /** Of all that has to be read again after a change. */
  refreshedKey: QueryKey
  change: (cached: Cached, change: OwnChange<Message>) => Cached
}

/**
 * What the viewer says in a chat, or takes back, is seen there as soon as the server has agreed. The chat is
 * read again behind it, and nobody waits for that.
 */
export function useOwnChanges<Cached, Message extends { id: string }>(
  options: OwnChangesOptions<Cached, Message>,
) {
  const session = useAuthSession()
  const queryClient = useQueryClient()
  const changes = useRef<OwnChange<Message>[]>([])

  return {
    async perform(command: () => Promise<OwnChange<Message>>): Promise<void> {
      requireSessionUser(session)
      try {
        const change = await command()
        changes.current.push(change)
        queryClient.setQueryData<Cached>(
          options.queryKey,
          (cached) => cached && options.change(cached, change),
        )
      } finally {
        // Also what has failed for the viewer may have arrived.
        void refreshQueries(queryClient, { queryKey: options.refreshedKey })
      }
    },
    /** Reads the newest messages. The reply may not know yet what the viewer has done since it was asked for. */
    async readNewest<Page extends ChatPage<Message>>(read: () => Promise<Page>): Promise<Page> {
      const known = changes.current.length
      const page = await read()
      return changes.current.slice(known).reduce<Page>(withOwnChange, page)
    },
  }
}
