import { parseMentions } from '@/social/messaging/chat/mentions'
import { type Account, accounts } from '../people/accounts'
import { socialGraph } from '../people/social-graph'
import { channel, notify } from '../people/viewer-events'
import { answers } from '../seed/answers'
import type { World } from '../world'
import { messages } from './messages'
import { tell } from './notifications'

const readingTime = 900
const writingTime = 1800

/** Later, as long as the person isn't signed in anywhere: those who are speak for themselves. */
export function inTheirPlace(world: World, person: string, wait: number, act: () => void): void {
  const isHere = () => [...channel(world)].some(({ accountId }) => accountId === person)
  setTimeout(() => {
    if (!isHere()) act()
  }, wait).unref()
}

export function answerTo(text: string): string {
  const fitting = text.endsWith('?') ? answers.question : answers.statement
  return fitting[text.length % fitting.length] ?? fitting[0]
}

/** Writes to somebody and tells both. */
export function sendDirect(world: World, from: string, to: string, body: string) {
  const message = messages(world).send(from, to, body)
  tell(world, to, from, { type: 'direct_message', message_id: message.id })
  for (const person of [from, to]) notify(world, person, 'direct_messages_changed')
  return message
}

/** The other one reads a message after a moment, and writes back a little later. */
export function awaitDirectAnswer(world: World, from: string, to: string, body: string): void {
  inTheirPlace(world, to, readingTime, () => {
    if (messages(world).markRead(to, from)) notify(world, from, 'direct_messages_changed')
  })
  inTheirPlace(world, to, readingTime + writingTime, () => {
    if (!socialGraph(world).areApart(from, to)) sendDirect(world, to, from, answerTo(body))
  })
}

export function mentionedIn(world: World, body: string, writer: string): Account[] {
  const people = parseMentions(body).flatMap(
    ({ username }) => accounts(world).named(username) ?? [],
  )
  return [...new Set(people)].filter(({ profile }) => profile.id !== writer)
}

/** Writes to everybody, and tells those who are mentioned. */
export function sayToAll(world: World, from: string, body: string) {
  const message = messages(world).sayToAll(from, body)
  for (const { profile } of mentionedIn(world, body, from)) {
    tell(world, profile.id, from, { type: 'global_mention', message_id: message.id })
  }
  tellEverybody(world)
  return message
}

export function tellEverybody(world: World): void {
  const here = new Set([...channel(world)].map(({ accountId }) => accountId))
  for (const person of here) notify(world, person, 'global_chat_changed')
}

/** A person who is mentioned in the global chat answers after a moment. */
export function awaitPublicAnswers(world: World, writer: Account, body: string): void {
  for (const { profile } of mentionedIn(world, body, writer.profile.id)) {
    inTheirPlace(world, profile.id, readingTime + writingTime, () => {
      sayToAll(world, profile.id, `@${writer.profile.username} ${answerTo(body)}`)
    })
  }
}
