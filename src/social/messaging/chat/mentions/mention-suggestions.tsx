/*
 * Finds the users who fit the mention being typed and offers them as a menu. `suggestMentions`
 * does the matching and cutting; `MentionSuggestions` draws whatever list it is given and reports
 * the choice through `onChoose`.
 */
import { UserName } from '@/shared/identity/user-name'
import type { MentionQuery } from './mentions'

const chatMentionSuggestionLimit = 6

export interface MentionCandidate {
  id: string
  username: string
  name: string | null
}

/** The users whose username begins with the typed text. */
export function suggestMentions(
  users: readonly MentionCandidate[],
  mention: MentionQuery | null,
): MentionCandidate[] {
  if (!mention) return []
  // The query is lower-cased already, so only the username needs it here: "bo" finds "Bobby". An
  // empty query, from a bare "@", fits everyone and gives the first six in their given order.
  return users
    .filter(({ username }) => username.toLowerCase().startsWith(mention.query))
    .slice(0, chatMentionSuggestionLimit)
}

interface MentionSuggestionsProps {
  users: readonly MentionCandidate[]
  onChoose: (user: MentionCandidate) => void
}

/** Autocomplete above the text field. */
export function MentionSuggestions({ users, onChoose }: MentionSuggestionsProps) {
  if (users.length === 0) return null
  return (
    <ul
      aria-label="Кого упомянуть"
      className="menu absolute bottom-full left-0 z-(--z-menu) mb-2 w-[min(280px,100vw-48px)]"
    >
      {users.map((user) => (
        <li key={user.id}>
          <button
            type="button"
            className="menu-item gap-2 hover:bg-secondary-hover"
            onClick={() => onChoose(user)}
          >
            @{user.username}
            {user.name && <UserName className="type-meta truncate">{user.name}</UserName>}
          </button>
        </li>
      ))}
    </ul>
  )
}
