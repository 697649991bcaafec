/*
 * Connects a text field with an emoji picker and shows the length ring at fixed values. The text
 * lives in one state, and a single ref links the field to both the autosize and the insertion
 * hook.
 */
import { useState } from 'react'
import { CharacterCountRing } from '@/shared/ui/controls/character-count-ring'
import { EmojiPicker } from '@/shared/ui/controls/emoji-picker'
import { Textarea } from '@/shared/ui/controls/textarea'
import { useAutosizeTextarea } from '@/shared/ui/controls/use-autosize-textarea'
import { useTextareaInsertion } from '@/shared/ui/controls/use-textarea-insertion'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 35

export default function TextEntry() {
  const [text, setText] = useState('Кто смотрел «Лисий час»?')
  const textarea = useAutosizeTextarea(text, undefined)
  const insert = useTextareaInsertion(textarea, text, setText)
  // The rings do not follow the typed text. Against a limit of 2000 they show 1700, 21, 10 and 0
  // characters left, then 5 too many.
  return (
    <section>
      <SectionHeader title="Набор текста" />
      <Textarea
        ref={textarea}
        aria-label="Пост"
        className="max-w-md resize-none"
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <div className="line">
        <EmojiPicker onSelect={insert} />
        <EmojiPicker onSelect={insert} disabled />
        {[300, 1979, 1990, 2000, 2005].map((length) => (
          <CharacterCountRing key={length} currentLength={length} maxLength={2000} />
        ))}
      </div>
    </section>
  )
}
