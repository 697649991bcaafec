import { profileRules } from '@/shared/contracts/tables/profiles'

/** An "@username" in a message. Offsets count UTF-16 units, for `slice`. */
interface Mention {
  username: string
  /** The position of the "@". */
  start: number
  end: number
}

const mentions = new RegExp(profileRules.mentionPattern, 'g')

export function parseMentions(body: string): Mention[] {
  return Array.from(body.matchAll(mentions), ({ index, 1: before, 2: mention }) => {
    if (before === undefined || mention === undefined) {
      throw new TypeError('Invalid generated mention grammar')
    }
    const start = index + before.length
    return { username: mention.slice(1), start, end: start + mention.length }
  })
}

export function mentionsUser(body: string, username: string | null | undefined): boolean {
  if (!username) return false
  return parseMentions(body).some((mention) => isSameUsername(mention.username, username))
}

/** Usernames are case-insensitive. */
export function isSameUsername(one: string, other: string | null): boolean {
  return one.toLowerCase() === other?.toLowerCase()
}

/** A mention that is being typed. */
export interface MentionQuery {
  /** The position of its "@". */
  start: number
  /** The text after the "@" in lower case; may be empty. */
  query: string
}

const mentionTriggerPattern = new RegExp(`(^|\\s)@([${profileRules.usernameCharacterSet}]*)$`)

/** The unfinished mention before the caret. */
export function mentionQueryAt(text: string, caret: number): MentionQuery | null {
  const match = mentionTriggerPattern.exec(text.slice(0, caret))
  if (!match) return null
  const { index, 1: before = '', 2: query = '' } = match
  return { start: index + before.length, query: query.toLowerCase() }
}
