import { MessageCircleOff } from 'lucide-react'

/** A placeholder for a deleted comment that has replies. */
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
