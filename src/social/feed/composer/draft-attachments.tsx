/*
 * Lists the attachments chosen for a post, each with a link to its page and a button to remove it.
 * Nothing is removed here: the button reports the key, and the row disappears when the parent
 * passes a shorter list.
 */
import { X } from 'lucide-react'
import { Link } from 'react-router'
import { Button } from '@/shared/ui/controls/button'
import { AttachmentThumbnail } from '../posts/attachment-thumbnail'
import {
  attachmentHref,
  attachmentKey,
  attachmentTitle,
  type ShownAttachment,
} from '../posts/attachments'

interface DraftAttachmentsProps {
  attachments: readonly ShownAttachment[]
  disabled: boolean
  /**
   * Gets the value of attachmentKey, the same key the picker uses to mark its selected options.
   */
  onRemove: (key: string) => void
}

export function DraftAttachments({ attachments, disabled, onRemove }: DraftAttachmentsProps) {
  // Avoids leaving an empty but labelled list on the page.
  if (attachments.length === 0) return null
  return (
    <ul className="attached" aria-label="Вложения поста">
      {attachments.map((attachment) => {
        const key = attachmentKey(attachment)
        const title = attachmentTitle(attachment)
        // The link opens a new tab, so the page with the unfinished post stays as it is. The
        // remove button sits beside the link and not inside it, since a button must not be nested
        // in a link; the link's right padding leaves room for it.
        return (
          <li key={key} className="relative">
            <Link
              to={attachmentHref(attachment)}
              target="_blank"
              rel="noopener"
              className="section-item pr-14"
              aria-label={`Открыть ${title} в новой вкладке`}
            >
              <AttachmentThumbnail attachment={attachment} />
              <b className="type-card clamp-2">{title}</b>
            </Link>
            <Button
              variant="ghost"
              size="icon"
              className="absolute top-1/2 right-2 -translate-y-1/2"
              aria-label={`Убрать ${title}`}
              disabled={disabled}
              onClick={() => onRemove(key)}
            >
              <X className="icon" />
            </Button>
          </li>
        )
      })}
    </ul>
  )
}
