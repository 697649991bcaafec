import { useQuery } from '@tanstack/react-query'
import { withoutToast } from '@/shared/api/http/request-options'
import { availableData } from '@/shared/api/queries/available-data'
import { messageKeys } from '@/shared/api/queries/query-keys'
import type { ConversationMessageResponse } from '@/shared/contracts/messaging.contract'
import { publicProfileQuery } from '@/shared/identity/profile-api'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { usePageVisible } from '@/shared/ui/hooks/use-page-visible'
import { useMessageDelete } from '../chat/bubble/use-message-delete'
import { useSendMessage } from '../chat/outbox/use-send-message'
import { useConversationPartners } from '../conversation-list/use-conversation-partners'
import { deleteDirectMessage, sendDirectMessage } from '../conversations-api'
import type { ListCollection } from '../list-collection'
import { findNewestUnread } from './message-history'
import { useMarkConversationRead } from './use-mark-conversation-read'
import { useMessageHistory } from './use-message-history'

/** The viewer's conversation with one person: what was said, and what can be done about it. */
export function useDirectConversation(username: string) {
  const session = useAuthSession()
  const scope = sessionScopeKey(session)
  const enabled = session.status === 'authenticated' && username !== ''

  const profile = useQuery({ ...publicProfileQuery(session, username), enabled })
  const { query, queryKey, isAtEnd, history, restart } = useMessageHistory(username, scope, enabled)

  const person = availableData(profile)
  const thread = availableData(query)

  const readCollection = (): ListCollection<ConversationMessageResponse> => {
    if (person && thread) return { status: 'ready', items: thread.items }
    const error = person ? query.error : profile.error
    if (!error) return { status: 'loading' }
    const retry = () => {
      restart()
      void profile.refetch()
    }
    return { status: 'error', error, retry }
  }
  const collection = readCollection()
  const isReady = collection.status === 'ready'
  const isSeen = usePageVisible() && isReady
  useMarkConversationRead(
    username,
    isSeen ? findNewestUnread(collection.items, session.user?.id) : null,
  )

  // What has been written to them is seen before the conversation has been read.
  const listed = useConversationPartners().find((known) => known.username === username)
  const sending = useSendMessage({
    chat: ['direct', (thread?.partner ?? person ?? listed)?.id ?? null],
    queryKey,
    changedKey: messageKeys.conversations(scope),
    post: (text, signal) => sendDirectMessage(username, text, withoutToast({ signal })),
  })

  return {
    partner: (isReady && thread?.partner) || null,
    history,
    profile: person ?? null,
    collection,
    isAtEnd,
    sending,
    ...useMessageDelete(['direct', username], deleteDirectMessage, messageKeys.conversations),
  }
}

export type DirectConversation = ReturnType<typeof useDirectConversation>
