/*
 * Renders a post's attachments as a list, one row per entry in the order given. The check on
 * `kind` splits them: an unavailable one becomes a plain text row, and the others narrow to the
 * type that the linked row accepts. The helpers in `./attachments` supply that row's address,
 * title and subtitle.
 */
import { Unlink } from 'lucide-react'
import { Link } from 'react-router'
import type { PostAttachmentResponse } from '@/shared/contracts/posts.contract'
import { AttachmentThumbnail } from './attachment-thumbnail'
import {
  attachmentHref,
  attachmentSubtitle,
  attachmentTitle,
  type ShownAttachment,
} from './attachments'

export function PostAttachments({ attachments }: { attachments: PostAttachmentResponse[] }) {
  // Without attachments there is no `<ul>` at all, so its label isn't announced for an empty list.
  if (attachments.length === 0) return null
  return (
    <ul className="attached" aria-label="Вложения поста">
      {attachments.map((attachment, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an unavailable attachment has no id
        <li key={index}>
          {attachment.kind === 'unavailable' ? (
            <p className="section-item text-muted-foreground [--media:2.5rem]">
              <Unlink className="icon" />
              Вложение недоступно
            </p>
          ) : (
            <PostAttachment attachment={attachment} />
          )}
        </li>
      ))}
    </ul>
  )
}

function PostAttachment({ attachment }: { attachment: ShownAttachment }) {
  const title = attachmentTitle(attachment)
  // Empty for an anime with neither year nor format, and then the `<span>` is left out.
  const subtitle = attachmentSubtitle(attachment)
  return (
    <Link to={attachmentHref(attachment)} className="section-item" aria-label={`Открыть ${title}`}>
      <AttachmentThumbnail attachment={attachment} />
      <b className="type-card clamp-2">{title}</b>
      {subtitle && <span className="type-meta">{subtitle}</span>}
    </Link>
  )
}
