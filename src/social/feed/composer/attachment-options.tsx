/*
 * Lists candidates as toggle buttons for both the anime and the collection picker. No selection is
 * stored here: each row looks up its key in selectedKeys, and a click hands the candidate to
 * onToggle. A row changes its icon and label only when a new set comes in.
 */
import { Check, Plus } from 'lucide-react'
import { PlainButton } from '@/shared/ui/controls/button'
import { AttachmentThumbnail } from '../posts/attachment-thumbnail'
import {
  attachmentKey,
  attachmentSubtitle,
  attachmentTitle,
  type ShownAttachment,
} from '../posts/attachments'

export interface AttachmentChoice {
  /** The text in the picker's search field. */
  text: string
  /** The keys of the attachments already added. */
  selectedKeys: ReadonlySet<string>
  disabled: boolean
  /**
   * Called for selected and unselected candidates alike, so the receiver decides whether to add or
   * remove.
   */
  onToggle: (candidate: ShownAttachment) => void
}

/**
 * The search text is left out because the candidates are already filtered when they arrive.
 */
interface AttachmentOptionsProps extends Omit<AttachmentChoice, 'text'> {
  candidates: readonly ShownAttachment[]
}

export function AttachmentOptions(props: AttachmentOptionsProps) {
  const { candidates, selectedKeys, disabled, onToggle } = props
  return (
    <ul className="grid gap-1">
      {candidates.map((attachment) => {
        const key = attachmentKey(attachment)
        // Compares keys and not objects, since the anime search builds new attachment objects on
        // each render and they would never equal the selected ones.
        const selected = selectedKeys.has(key)
        const title = attachmentTitle(attachment)
        const subtitle = attachmentSubtitle(attachment)
        const StateIcon = selected ? Check : Plus
        return (
          <li key={key}>
            <PlainButton
              className="section-item attachment-option"
              aria-pressed={selected}
              aria-label={`${selected ? 'Открепить' : 'Прикрепить'} ${title}`}
              disabled={disabled}
              onClick={() => onToggle(attachment)}
            >
              <AttachmentThumbnail attachment={attachment} />
              <b className="clamp-2">{title}</b>
              {subtitle && <span className="type-meta">{subtitle}</span>}
              <StateIcon className="size-5" />
            </PlainButton>
          </li>
        )
      })}
    </ul>
  )
}
