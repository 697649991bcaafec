/*
 * Sends direct and global messages together with their notifications and realtime events, and lets
 * accounts that nobody is connected as read and reply after a delay. The scheduling functions only
 * set timers; when these fire, replies go through the same sending functions as messages from real
 * users. Those functions never schedule anything themselves, so a reply doesn't cause another
 * reply.
 */
import { parseMentions } from '@/social/messaging/chat/mentions/mentions'
import { type Account, accounts } from '../people/accounts'
import { realtimeConnections, sendRealtimeEvent } from '../people/realtime'
import { socialGraph } from '../people/social-graph'
import { botReplies } from '../seed/bot-replies'
import type { World } from '../state-and-clock'
import { messages } from './messages'
import { addNotification } from './notifications'

/**
 * In milliseconds. Both timers of a direct message start at once, so it is read after 900 and
 * answered after 900 + 1800 = 2700.
 */
const readingTime = 900
const writingTime = 1800

/** Acts as a user after a delay, unless somebody is signed in as them. */
export function actAsBot(world: World, userId: string, delay: number, action: () => void): void {
  const isOnline = () =>
    [...realtimeConnections(world)].some(({ accountId }) => accountId === userId)
  // The connection is checked when the timer fires, so a user who connects during the wait isn't
  // spoken for. With unref, a waiting timer doesn't keep the process running.
  setTimeout(() => {
    if (!isOnline()) action()
  }, delay).unref()
}

export function botReply(text: string): string {
  const replies = text.endsWith('?') ? botReplies.question : botReplies.statement
  // The length of the text picks the reply, so equal texts get equal replies: with 4 replies, a
  // text of 10 characters gets the one at index 2.
  return replies[text.length % replies.length] ?? replies[0]
}

/** Sends a direct message and notifies both users. */
export function deliverDirectMessage(world: World, from: string, to: string, body: string) {
  const message = messages(world).send(from, to, body)
  addNotification(world, to, from, { type: 'direct_message', message_id: message.id })
  for (const person of [from, to]) sendRealtimeEvent(world, person, 'direct_messages_changed')
  return message
}

/** The recipient reads the message after a moment, and replies a little later. */
export function scheduleDirectReply(world: World, from: string, to: string, body: string): void {
  actAsBot(world, to, readingTime, () => {
    if (messages(world).markRead(to, from))
      sendRealtimeEvent(world, from, 'direct_messages_changed')
  })
  actAsBot(world, to, readingTime + writingTime, () => {
    // Checked again here, because either user may have blocked the other during the wait.
    if (!socialGraph(world).isBlockedEitherWay(from, to))
      deliverDirectMessage(world, to, from, botReply(body))
  })
}

export function mentionedAccounts(world: World, body: string, sender: string): Account[] {
  const people = parseMentions(body).flatMap(
    ({ username }) => accounts(world).withUsername(username) ?? [],
  )
  // Unknown names are already dropped by the empty arrays above. The set compares account objects,
  // so somebody mentioned twice is notified once.
  return [...new Set(people)].filter(({ profile }) => profile.id !== sender)
}

/** Sends a message to the global chat and notifies mentioned users. */
export function sendGlobalMessage(world: World, from: string, body: string) {
  const message = messages(world).sendGlobal(from, body)
  for (const { profile } of mentionedAccounts(world, body, from)) {
    addNotification(world, profile.id, from, { type: 'global_mention', message_id: message.id })
  }
  broadcastChatChange(world)
  return message
}

export function broadcastChatChange(world: World): void {
  // A user can have several connections, but is passed on only once.
  const onlineUsers = new Set([...realtimeConnections(world)].map(({ accountId }) => accountId))
  for (const person of onlineUsers) sendRealtimeEvent(world, person, 'global_chat_changed')
}

/** Mentioned users reply after a moment. */
export function scheduleMentionReplies(world: World, sender: Account, body: string): void {
  for (const { profile } of mentionedAccounts(world, body, sender.profile.id)) {
    actAsBot(world, profile.id, readingTime + writingTime, () => {
      sendGlobalMessage(world, profile.id, `@${sender.profile.username} ${botReply(body)}`)
    })
  }
}
