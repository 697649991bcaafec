/*
 * Defines the routes for direct messages and the global chat. Handlers find the viewer, turn
 * usernames into ids and check the text, then leave storage to the message store and sending to
 * the functions that also notify. A change in a conversation is announced to its two users, a
 * change in the global chat to everybody connected. Delayed replies are scheduled here, only for
 * messages that came in by a request.
 */
import {
  validateConversationList,
  validateConversationPage,
  validateConversationPageRequest,
  validateDirectMessage,
  validateGlobalChatList,
  validateGlobalChatMessage,
  validateGlobalChatPageRequest,
  validateMessageCreateRequest,
} from '@/shared/contracts/messaging.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { reports } from '../admin/reports'
import { ApiError, type Area, type Call, withNumbers } from '../api'
import { requireViewer } from '../people/accounts'
import { sendRealtimeEvent } from '../people/realtime'
import { requireCanMessage, requireNamedAccount } from '../people/social-graph'
import {
  broadcastChatChange,
  deliverDirectMessage,
  scheduleDirectReply,
  scheduleMentionReplies,
  sendGlobalMessage,
} from './bot-replies'
import { messages, requireMessage } from './messages'
import { notifications } from './notifications'

function parseText({ body }: { body: string }): string {
  // The trimmed text is what gets stored, searched for mentions and compared with earlier
  // messages, so outer spaces don't make a repeated message look new.
  const text = trimText(body)
  if (text === '') throw new ApiError(422, 'MESSAGE_EMPTY')
  return text
}

export const area: Area = (api) => {
  const { world } = api
  const viewerId = (call: Call<unknown, unknown>) => requireViewer(call).profile.id

  api.on('get', '/me/messages/conversations', { response: validateConversationList }, (call) => ({
    items: messages(world).conversationsOf(viewerId(call)),
  }))

  const conversationRoute = {
    query: validateConversationPageRequest,
    readQuery: withNumbers('limit'),
    response: validateConversationPage,
  }
  api.on('get', '/me/messages/conversations/:username', conversationRoute, (call) => {
    const partner = requireNamedAccount(call).profile.id
    return messages(world).page(viewerId(call), partner, call.query)
  })

  api.on('post', '/me/messages/conversations/:username/read', {}, (call) => {
    const viewer = viewerId(call)
    const partner = requireNamedAccount(call).profile.id
    // Nothing was unread, so nobody needs an event. Otherwise a client that marks messages as read
    // after every event would keep causing new ones.
    if (!messages(world).markRead(viewer, partner)) return
    // Reading the conversation also removes the viewer's notifications about its messages.
    notifications(world).forgetMessages(viewer, partner)
    for (const person of [viewer, partner])
      sendRealtimeEvent(world, person, 'direct_messages_changed')
  })

  const sendRoute = { body: validateMessageCreateRequest, status: 201 } as const
  api.on(
    'post',
    '/users/:username/messages',
    { ...sendRoute, response: validateDirectMessage },
    (call) => {
      const viewer = requireViewer(call)
      const recipient = requireNamedAccount(call)
      // Comes before anything is scheduled or stored, so a refused message leaves no trace.
      requireCanMessage(world, viewer, recipient)
      // Sender, recipient and text in the order that both functions below take them. An empty text
      // throws here, before either runs.
      const sent = [viewer.profile.id, recipient.profile.id, parseText(call.body)] as const
      // The timers can't fire before this handler has finished, so the message is already stored
      // when the recipient reads it.
      scheduleDirectReply(world, ...sent)
      return deliverDirectMessage(world, ...sent)
    },
  )

  api.on('delete', '/me/messages/:id', {}, (call) => {
    const viewer = viewerId(call)
    // Only the sender can delete a message, so the id returned is that of its recipient.
    const partner = messages(world).delete(viewer, call.params['id'] ?? '')
    for (const person of [viewer, partner])
      sendRealtimeEvent(world, person, 'direct_messages_changed')
  })

  const globalChatRoute = {
    query: validateGlobalChatPageRequest,
    readQuery: withNumbers('offset', 'limit'),
    response: validateGlobalChatList,
  }
  api.on('get', '/me/messages/global', globalChatRoute, (call) => {
    // The result isn't needed; the call only keeps out users who aren't signed in.
    requireViewer(call)
    return messages(world).globalPage(call.query)
  })

  api.on(
    'post',
    '/me/messages/global',
    { ...sendRoute, response: validateGlobalChatMessage },
    (call) => {
      const viewer = requireViewer(call)
      const text = parseText(call.body)
      // Sending throws for a repeated message, so it has to come before the replies are scheduled:
      // a refused message gets none.
      const message = sendGlobalMessage(world, viewer.profile.id, text)
      scheduleMentionReplies(world, viewer, text)
      return message
    },
  )

  api.on('delete', '/me/messages/global/:id', {}, (call) => {
    messages(world).deleteGlobal(viewerId(call), call.params['id'] ?? '')
    broadcastChatChange(world)
  })

  api.on('post', '/me/messages/global/:id/report', {}, (call) => {
    const reporter = viewerId(call)
    // Throws for an unknown id before a report is added. Only the global chat is searched, so
    // direct messages can't be reported here.
    const message = requireMessage(messages(world).all('global'), call.params['id'] ?? '')
    reports(world).add(reporter, message.id)
  })
}
