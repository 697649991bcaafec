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
import { messages, requireKnown } from './messages'
import { notifications } from './notifications'

function requireText({ body }: { body: string }): string {
  const text = trimText(body)
  if (text === '') throw new ApiError(422, 'MESSAGE_EMPTY')
  return text
}

export const area: Area = (api) => {
  const { world } = api
  const viewerId = (call: Call<unknown, unknown>) => requireViewer(call).profile.id

  api.on('get', '/me/messages/conversations', { reply: validateConversationList }, (call) => ({
    items: messages(world).conversationsOf(viewerId(call)),
  }))

  const page = {
    query: validateConversationPageRequest,
    readQuery: withNumbers('limit'),
    reply: validateConversationPage,
  }
  api.on('get', '/me/messages/conversations/:username', page, (call) => {
    const partner = requireNamedAccount(call).profile.id
    return messages(world).page(viewerId(call), partner, call.query)
  })

  api.on('post', '/me/messages/conversations/:username/read', {}, (call) => {
    const viewer = viewerId(call)
    const partner = requireNamedAccount(call).profile.id
    if (!messages(world).markRead(viewer, partner)) return
    notifications(world).forgetMessages(viewer, partner)
    for (const person of [viewer, partner])
      sendRealtimeEvent(world, person, 'direct_messages_changed')
  })

  const writing = { body: validateMessageCreateRequest, status: 201 } as const
  api.on(
    'post',
    '/users/:username/messages',
    { ...writing, reply: validateDirectMessage },
    (call) => {
      const viewer = requireViewer(call)
      const reader = requireNamedAccount(call)
      requireCanMessage(world, viewer, reader)
      const sent = [viewer.profile.id, reader.profile.id, requireText(call.body)] as const
      scheduleDirectReply(world, ...sent)
      return deliverDirectMessage(world, ...sent)
    },
  )

  api.on('delete', '/me/messages/:id', {}, (call) => {
    const viewer = viewerId(call)
    const partner = messages(world).delete(viewer, call.params['id'] ?? '')
    for (const person of [viewer, partner])
      sendRealtimeEvent(world, person, 'direct_messages_changed')
  })

  const globalPage = {
    query: validateGlobalChatPageRequest,
    readQuery: withNumbers('offset', 'limit'),
    reply: validateGlobalChatList,
  }
  api.on('get', '/me/messages/global', globalPage, (call) => {
    requireViewer(call)
    return messages(world).globalPage(call.query)
  })

  api.on(
    'post',
    '/me/messages/global',
    { ...writing, reply: validateGlobalChatMessage },
    (call) => {
      const viewer = requireViewer(call)
      const text = requireText(call.body)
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
    const message = requireKnown(messages(world).all('global'), call.params['id'] ?? '')
    reports(world).add(reporter, message.id)
  })
}
