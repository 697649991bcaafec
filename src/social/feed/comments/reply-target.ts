import type { ThreadReplyResponse } from '@/shared/contracts/comments.contract'

type Reply = Pick<ThreadReplyResponse, 'parent_comment_id' | 'root_comment_id' | 'reply_target'>

/** Whom a reply answers; null for a reply to the thread's first comment, right above it. */
export function replyTargetText(reply: Reply): string | null {
  if (reply.parent_comment_id === reply.root_comment_id) return null
  const { is_deleted: isDeleted, username, name } = reply.reply_target
  if (isDeleted) return 'в ответ на удалённый комментарий'
  return `в ответ ${username ? `@${username}` : (name ?? 'пользователю')}`
}
