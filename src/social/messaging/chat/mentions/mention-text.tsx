/*
 * Cuts a message body at the offsets from `parseMentions` and renders the pieces as plain text and
 * profile links in turn.
 */
import { clsx } from 'clsx'
import { Link } from 'react-router'
import { profilePath } from '@/shared/urls/user-paths'
import { isSameUsername, parseMentions } from './mentions'

interface MentionTextProps {
  body: string
  isMine: boolean
  currentUsername: string | null
}

/** A message text with its mentions as links to profiles. */
export function MentionText({ body, isMine, currentUsername }: MentionTextProps) {
  const mentions = parseMentions(body)
  const mentionClass = (username: string) => {
    if (isMine) return 'bg-black/25'
    const isViewer = isSameUsername(username, currentUsername)
    return clsx('text-primary-text', isViewer ? 'bg-primary/35' : 'bg-primary/12')
  }
  return (
    <>
      {mentions.map(({ username, start, end }, index) => (
        <span key={start}>
          {body.slice(mentions[index - 1]?.end ?? 0, start)}
          <Link
            to={profilePath({ username }) ?? '/'}
            className={clsx('rounded-sm px-0.5 font-semibold break-all', mentionClass(username))}
          >
            {body.slice(start, end)}
          </Link>
        </span>
      ))}
      {body.slice(mentions.at(-1)?.end ?? 0)}
    </>
  )
}
