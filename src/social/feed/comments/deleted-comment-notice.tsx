import { MessageCircleOff } from 'lucide-react'

/** Keeps the place of a deleted comment, for the sake of what was answered to it. */
export function DeletedCommentNotice() {
  return (
    <div role="note" className="gone">
      <MessageCircleOff className="icon" />
      <div>
        <b>Комментарий удалён</b>
        <p>Текст комментария недоступен</p>
      </div>
    </div>
  )
}
