/*
 * Combines the partner's profile, the cached message history and the outbox into one object for
 * the direct chat view. The profile and history queries run side by side, and the list counts as
 * ready only when both have data. Once it is ready and the page is visible, the newest unread
 * message is handed to the hook that marks it read. Sending and deleting get the keys of the
 * conversation list as well, since they concern that list too.
 */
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

/** A direct conversation with its messages and commands. */
export function useDirectConversation(username: string) {
  const session = useAuthSession()
  const scope = sessionScopeKey(session)
  // Both queries wait for a signed-in viewer and a non-empty username, so until then the
  // collection stays loading unless data or an error is already cached.
  const enabled = session.status === 'authenticated' && username !== ''

  const profileQuery = useQuery({ ...publicProfileQuery(session, username), enabled })
  const { query, queryKey, isAtEnd, history, restart } = useMessageHistory(username, scope, enabled)

  const profile = availableData(profileQuery)
  const messageHistory = availableData(query)

  // The profile's error wins while the profile is missing. With a loaded profile and a failed
  // history, the history's error is shown; with neither data nor error, the state is loading.
  const getCollection = (): ListCollection<ConversationMessageResponse> => {
    if (profile && messageHistory) return { status: 'ready', items: messageHistory.items }
    const error = profile ? query.error : profileQuery.error
    if (!error) return { status: 'loading' }
    // Either query may be the one that failed, so both are started again.
    const retry = () => {
      restart()
      void profileQuery.refetch()
    }
    return { status: 'error', error, retry }
  }
  const collection = getCollection()
  const isReady = collection.status === 'ready'
  // The hook call stands first because && would skip it while the list is not ready, and hooks
  // must run on each render.
  const isVisible = usePageVisible() && isReady
  useMarkConversationRead(
    username,
    isVisible ? findNewestUnread(collection.items, session.user?.id) : null,
  )

  // The list of conversations usually knows the partner first, so that the outbox is visible before the chat has
  // loaded.
  const listedPartner = useConversationPartners().find((one) => one.username === username)
  // The chat id is null until the history, the profile or the list of conversations knows the
  // partner.
  const sending = useSendMessage({
    chat: ['direct', (messageHistory?.partner ?? profile ?? listedPartner)?.id ?? null],
    queryKey,
    changedKey: messageKeys.conversations(scope),
    post: (text, signal) => sendDirectMessage(username, text, withoutToast({ signal })),
  })

  return {
    partner: (isReady && messageHistory?.partner) || null,
    history,
    profile: profile ?? null,
    collection,
    isAtEnd,
    sending,
    ...useMessageDelete(['direct', username], deleteDirectMessage, messageKeys.conversations),
  }
}

export type DirectConversation = ReturnType<typeof useDirectConversation>
