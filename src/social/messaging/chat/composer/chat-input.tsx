/*
 * The form in which a chat message is written, with mention suggestions, an emoji picker and a
 * character count. The text itself belongs to the caller: typing and insertions go out through
 * `onValueChange` and come back as `value`. The only state kept here is the caret position, from
 * which the mention being typed is found. Enter and the send button both end in the form's submit
 * event, where one check decides whether the trimmed text goes to `onSend`.
 */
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
  /** Gets the trimmed text. The caller clears the field. */
  onSend: (text: string) => void
  isSending?: boolean
  /** Disables the field, and is shown as its placeholder. */
  disabledReason?: string | undefined
  mentionUsers?: readonly MentionCandidate[] | undefined
  /** Focuses the field when the chat was opened with the keyboard. */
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
  // Moving the caret changes no props, so its position is copied into state to render the
  // suggestions again.
  const [caret, setCaret] = useState(0)
  const textarea = useAutosizeTextarea(value, placeholder)
  const insert = useTextareaInsertion(textarea, value, onValueChange)
  useComposerAutofocus(textarea, shouldAutofocus && disabledReason === undefined)

  const text = trimText(value)
  // The untrimmed text is counted, although the trimmed one is sent. With a limit of 5, `hello`
  // and a space after it count as 6 and can't be sent.
  const length = codePointLength(value)
  const isTooLong = length > maxLength
  // While a message is being sent, submitting and insertions are blocked, but typing isn't: only
  // `disabledReason` disables the textarea.
  const isLocked = isSending || disabledReason !== undefined
  const canSend = text !== '' && !isLocked && !isTooLong

  const updateCaret = () => setCaret(textarea.current?.selectionStart ?? value.length)
  // Inserting from code fires no click or key event on the field, so the caret is stored here.
  // Null means that nothing was inserted.
  const insertText: typeof insert = (inserted, range) => {
    const end = isLocked ? null : insert(inserted, range)
    if (end !== null) setCaret(end)
    return end
  }
  const insertMention = ({ username }: MentionCandidate) => {
    const end = textarea.current?.selectionStart ?? value.length
    const unfinished = mentionQueryAt(value, end)
    if (unfinished) insertText(`@${username} `, { start: unfinished.start, end })
  }
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault()
    // The disabled button isn't enough: `requestSubmit` from the Enter key raises the submit event
    // all the same.
    if (canSend) onSend(text)
  }

  return (
    <form
      className="relative"
      data-keep-clear=""
      onSubmit={submit}
      // A press on a button must not move focus away from the text field: phones would close the keyboard.
      onMouseDown={(event) => event.target !== textarea.current && event.preventDefault()}
    >
      <MentionSuggestions
        users={suggestMentions(props.mentionUsers ?? [], mentionQueryAt(value, caret))}
        onChoose={insertMention}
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
            // The field already holds the new text and caret at this point, while `value` is still
            // the old one until the next render.
            onValueChange(event.target.value)
            updateCaret()
          }}
          onClick={updateCaret}
          onKeyUp={updateCaret}
          onKeyDown={submitByEnter}
        />
        <EmojiPicker onSelect={insertText} disabled={isLocked} className="my-0.5 max-sm:hidden" />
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
  // Shift+Enter keeps its line break, and during composition Enter confirms the input method's
  // choice. Any other Enter adds no line, even when the message can't be sent.
  if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
  event.preventDefault()
  // Unlike `submit()`, this fires the submit event, so the form's handler runs.
  event.currentTarget.form?.requestSubmit()
}
