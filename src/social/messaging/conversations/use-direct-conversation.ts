/*
 * Joins a person's profile and the paged message thread into one object for a chat view, with ways
 * to load more, send and delete. Both queries wait until the viewer is signed in and a username is
 * given. Their results become one collection state, and once that is ready, the newest unread
 * message goes to the hook that marks the conversation read. Sending goes through a mutation whose
 * change helper is given a refresh of the conversation list.
 */
import { useInfiniteQuery, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useMemo } from 'react'
import { changeAndRefresh } from '@/catalog/change-and-refresh'
import { quietCall } from '@/shared/api/call-options'
import { messageKeys, socialKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import type { ConversationMessageResponse } from '@/shared/contracts/messaging.contract'
import { fetchPublicProfile } from '@/shared/identity/profile-api'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMessageDelete } from '../chat/use-message-delete'
import type { ListCollection } from '../list-collection'
import { fetchThreadPage, findNewestUnread, joinThread } from './conversation-thread'
import { deleteDirectMessage, sendDirectMessage } from './conversations-api'
import { useMarkConversationRead } from './use-mark-conversation-read'

/** The viewer's conversation with one person: what was said, and what can be done about it. */
export function useDirectConversation(username: string) {
  const session = useAuthSession()
  const scope = sessionScopeKey(session)
  const enabled = session.status === 'authenticated' && username !== ''
  const queryClient = useQueryClient()
  const threadKey = messageKeys.conversation(username, scope)

  const profile = useQuery({
    queryKey: socialKeys.publicProfile(username, scope),
    queryFn: ({ signal }) => fetchPublicProfile(username, { signal }),
    enabled,
  })
  const thread = useInfiniteQuery({
    queryKey: threadKey,
    queryFn: ({ pageParam, signal }) => fetchThreadPage(username, pageParam, signal),
    initialPageParam: null as string | null,
    getNextPageParam: ({ next_cursor }) => next_cursor,
    enabled,
  })

  // Memoized by the page data, so a render that leaves it unchanged reuses the same joined array.
  const items = useMemo(() => thread.data && joinThread(thread.data.pages), [thread.data])

  const retry = () => {
    // A reset drops the loaded pages and begins again from the null cursor; `exact` leaves queries
    // with longer keys alone.
    void queryClient.resetQueries({ queryKey: threadKey, exact: true })
    void profile.refetch()
  }
  const readCollection = (): ListCollection<ConversationMessageResponse> => {
    // A thread error counts only once the profile is there. If the thread fails first, the state
    // stays loading until the profile arrives or fails with its own error, which takes precedence.
    const error = profile.error ?? (profile.data && thread.error)
    if (error) return { status: 'error', error, retry }
    return profile.data && items ? { status: 'ready', items } : { status: 'loading' }
  }
  const collection = readCollection()
  const isReady = collection.status === 'ready'
  // Called on each render, with null while there is nothing to mark, since a hook can't be called
  // conditionally.
  useMarkConversationRead(
    username,
    isReady ? findNewestUnread(collection.items, session.user?.id) : null,
  )

  const sending = useMutation({
    mutationFn: ({ body, signal }: { body: string; signal: AbortSignal }) =>
      changeAndRefresh(
        session,
        () => sendDirectMessage(username, body, quietCall({ signal })),
        () => refreshQueries(queryClient, { queryKey: messageKeys.conversations(scope) }),
      ),
  })

  return {
    partner: (isReady && thread.data?.pages[0]?.partner) || null,
    history: {
      hasMore: thread.hasNextPage,
      isLoading: thread.isFetchingNextPage,
      // Whatever is being read already goes on.
      loadMore: () => void thread.fetchNextPage({ cancelRefetch: false }),
    },
    profile: profile.error ? null : (profile.data ?? null),
    collection,
    send: (body: string, signal: AbortSignal) => sending.mutateAsync({ body, signal }),
    isSending: sending.isPending,
    ...useMessageDelete(['direct', username], deleteDirectMessage, messageKeys.conversations),
  }
}

export type DirectConversation = ReturnType<typeof useDirectConversation>
