import { clsx } from 'clsx'
import { ArrowUp } from 'lucide-react'
import { type FormEvent, type KeyboardEvent, useState } from 'react'
import { codePointLength, trimText } from '@/shared/contracts/tables/text'
import { analyticsKeysExclusion } from '@/shared/ui/analytics-exclusion'
import { Button } from '@/shared/ui/controls/button'
import { CharacterCountRing } from '@/shared/ui/controls/character-count-ring'
import { EmojiPicker } from '@/shared/ui/controls/emoji-picker'
import { useAutosizeTextarea } from '@/shared/ui/controls/use-autosize-textarea'
import { useTextareaInsertion } from '@/shared/ui/controls/use-textarea-insertion'
import {
  type MentionCandidate,
  MentionSuggestions,
  suggestMentions,
} from '../mentions/mention-suggestions'
import { mentionQueryAt } from '../mentions/mentions'
import { useComposerAutofocus } from './use-composer-autofocus'
import '../chat.css'

interface ChatInputProps {
  value: string
  onValueChange: (text: string) => void
  /** In code points. */
  maxLength: number
  /** Gets the trimmed text. The field keeps its own until the owner clears it. */
  onSend: (text: string) => void
  isSending?: boolean
  /** Why nothing can be written now; it stands in the field. */
  disabledReason?: string | undefined
  mentionUsers?: readonly MentionCandidate[] | undefined
  /** Whether somebody who opens the chat by keys goes on in the field. */
  shouldAutofocus?: boolean
}

export function ChatInput(props: ChatInputProps) {
  const {
    value,
    onValueChange,
    maxLength,
    onSend,
    isSending = false,
    disabledReason,
    shouldAutofocus = false,
  } = props
  const placeholder = disabledReason ?? 'Сообщение…'
  const [caret, setCaret] = useState(0)
  const textarea = useAutosizeTextarea(value, placeholder)
  const insert = useTextareaInsertion(textarea, value, onValueChange)
  useComposerAutofocus(textarea, shouldAutofocus && disabledReason === undefined)

  const text = trimText(value)
  const length = codePointLength(value)
  const isTooLong = length > maxLength
  const isLocked = isSending || disabledReason !== undefined
  const canSend = text !== '' && !isLocked && !isTooLong

  const followCaret = () => setCaret(textarea.current?.selectionStart ?? value.length)
  const insertAndFollow: typeof insert = (inserted, range) => {
    const end = isLocked ? null : insert(inserted, range)
    if (end !== null) setCaret(end)
    return end
  }
  const mention = ({ username }: MentionCandidate) => {
    const end = textarea.current?.selectionStart ?? value.length
    const unfinished = mentionQueryAt(value, end)
    if (unfinished) insertAndFollow(`@${username} `, { start: unfinished.start, end })
  }
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault()
    if (canSend) onSend(text)
  }

  return (
    <form
      className="relative"
      data-keep-clear=""
      onSubmit={submit}
      // A press beside the field leaves it the caret, and with it the phone's keyboard. So does a second tap on the
      // button, which is off by then.
      onMouseDown={(event) => event.target !== textarea.current && event.preventDefault()}
    >
      <MentionSuggestions
        users={suggestMentions(props.mentionUsers ?? [], mentionQueryAt(value, caret))}
        onChoose={mention}
      />
      <div className={clsx('compose', disabledReason !== undefined && 'opacity-60')}>
        <textarea
          ref={textarea}
          rows={1}
          className={clsx('max-h-30', analyticsKeysExclusion)}
          aria-label="Сообщение"
          aria-invalid={isTooLong}
          placeholder={placeholder}
          value={value}
          disabled={disabledReason !== undefined}
          onChange={(event) => {
            onValueChange(event.target.value)
            followCaret()
          }}
          onClick={followCaret}
          onKeyUp={followCaret}
          onKeyDown={submitByEnter}
        />
        <EmojiPicker
          onSelect={insertAndFollow}
          disabled={isLocked}
          className="my-0.5 max-sm:hidden"
        />
        <span className="my-0.5 flex">
          <CharacterCountRing currentLength={length} maxLength={maxLength} />
        </span>
        <Button
          type="submit"
          size="icon"
          variant={text === '' ? 'ghost' : 'default'}
          aria-label="Отправить сообщение"
          disabled={!canSend}
        >
          <ArrowUp className="icon" />
        </Button>
      </div>
    </form>
  )
}

function submitByEnter(event: KeyboardEvent<HTMLTextAreaElement>): void {
  if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
  event.preventDefault()
  event.currentTarget.form?.requestSubmit()
}
