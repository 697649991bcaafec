import { profileRules } from '@/shared/contracts/tables/profiles'

/** One "@username" in a finished text. Offsets count UTF-16 units, as texts are cut. */
interface Mention {
  username: string
  /** Where the "@" stands. */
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

/** People write usernames in whatever case they like. */
export function isSameUsername(one: string, other: string | null): boolean {
  return one.toLowerCase() === other?.toLowerCase()
}

/** A mention that is still being typed. */
export interface MentionQuery {
  /** Where its "@" stands. */
  start: number
  /** What has been typed after it, in lower case; may be empty. */
  query: string
}

const mentionTriggerPattern = new RegExp(`(^|\\s)@([${profileRules.usernameCharacterSet}]*)$`)

/** The unfinished mention right before the caret. */
export function mentionQueryAt(text: string, caret: number): MentionQuery | null {
  const match = mentionTriggerPattern.exec(text.slice(0, caret))
  if (!match) return null
  const { index, 1: before = '', 2: query = '' } = match
  return { start: index + before.length, query: query.toLowerCase() }
}
