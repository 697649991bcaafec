import { type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'
import { refreshQueries } from '@/shared/api/refresh'
import { requireSessionUser } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'

interface ChatPage<Message> {
  items: Message[]
}

/** What the viewer has done in a chat. */
type OwnChange<Message> = { said: Message } | { deletedId: string }

function withOwnChange<Message extends { id: string }, Page extends ChatPage<Message>>(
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

/**
 * What the viewer says in a chat, or takes back, is seen there as soon as the server has agreed. `refreshedKey`
 * is read again in the background.
 */
export function useOwnChanges<Message extends { id: string }, Page extends ChatPage<Message>>(
  queryKey: QueryKey,
  refreshedKey = queryKey,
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
        queryClient.setQueryData<Page>(queryKey, (page) => page && withOwnChange(page, change))
      } finally {
        // What has failed for the viewer may have arrived all the same.
        void refreshQueries(queryClient, { queryKey: refreshedKey })
      }
    },
    /** Reads the messages. The reply may not know yet what the viewer has done since it was asked for. */
    async readMessages(read: () => Promise<Page>): Promise<Page> {
      const known = changes.current.length
      const page = await read()
      return changes.current.slice(known).reduce<Page>(withOwnChange, page)
    },
  }
}
