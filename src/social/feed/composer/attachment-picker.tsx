import { Library, Search, Tv, X } from 'lucide-react'
import { useLayoutEffect, useRef, useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'
import { attachmentKey, type ShownAttachment } from '../posts/attachments'
import { AnimeAttachmentResults } from './anime-attachment-results'
import { CollectionAttachmentResults } from './collection-attachment-results'
import type { AttachmentKind } from './use-post-composer'

const pickers = {
  anime: {
    label: 'Выбор аниме',
    heading: 'Прикрепить аниме',
    icon: Tv,
    search: 'Поиск аниме',
    placeholder: 'Название аниме',
    Results: AnimeAttachmentResults,
  },
  collection: {
    label: 'Выбор коллекции',
    heading: 'Мои коллекции',
    icon: Library,
    search: 'Поиск коллекции',
    placeholder: 'Название коллекции',
    Results: CollectionAttachmentResults,
  },
}

function enter(field: HTMLInputElement | null): void {
  field?.focus()
  // The keyboard is about to cover the lower half of a phone's page, where the finds would come.
  if (matchMedia('(pointer: coarse)').matches) field?.closest('section')?.scrollIntoView()
}

interface AttachmentPickerProps {
  kind: AttachmentKind
  selected: readonly ShownAttachment[]
  disabled: boolean
  onToggle: (candidate: ShownAttachment) => void
  onClose: () => void
}

export function AttachmentPicker(props: AttachmentPickerProps) {
  const { kind, selected, disabled, onToggle, onClose } = props
  const { label, heading, icon: KindIcon, search, placeholder, Results } = pickers[kind]
  const [text, setText] = useState('')
  const picker = useRef<HTMLElement>(null)
  const topAtChoice = useRef<number>(null)

  // What is chosen grows above: the page moves on by as much, and the next title stays under the pointer.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a choice is over when it is drawn
  useLayoutEffect(() => {
    if (!picker.current || topAtChoice.current === null) return
    const { top } = picker.current.getBoundingClientRect()
    scrollBy({ top: top - topAtChoice.current, behavior: 'instant' })
    topAtChoice.current = null
  }, [selected])

  function toggle(candidate: ShownAttachment): void {
    topAtChoice.current = picker.current?.getBoundingClientRect().top ?? null
    onToggle(candidate)
  }

  return (
    <section ref={picker} aria-label={label} className="attachment-picker">
      <div className="flex items-center gap-2.5">
        <KindIcon className="icon text-muted-foreground" />
        <h3 className="type-card">{heading}</h3>
        <Button
          variant="ghost"
          size="icon"
          className="ml-auto"
          aria-label="Закрыть выбор вложения"
          disabled={disabled}
          onClick={onClose}
        >
          <X className="icon" />
        </Button>
      </div>
      <div className="input-icon">
        <Search className="icon" />
        <Input
          ref={enter}
          aria-label={search}
          placeholder={placeholder}
          value={text}
          disabled={disabled}
          onChange={(event) => setText(event.target.value)}
          onKeyDown={(event) => {
            // The field stands inside the post's form, which Enter would send.
            if (event.key === 'Enter') event.preventDefault()
          }}
        />
      </div>
      <div className="max-h-80 overflow-y-auto overscroll-contain">
        <Results
          text={text}
          selectedKeys={new Set(selected.map(attachmentKey))}
          disabled={disabled}
          onToggle={toggle}
        />
      </div>
    </section>
  )
}
