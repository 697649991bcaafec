/*
 * Renders the panel for finding and toggling attachments of one kind. The kind selects the labels
 * and the Results component from a table, and the panel holds only the search text, while the
 * selection belongs to the parent. A click on a result runs toggle, which notes the panel's
 * position and calls onToggle; once the new selection has rendered, an effect scrolls the page by
 * the distance the panel moved.
 */
import { Library, Search, Tv, X } from 'lucide-react'
import { useLayoutEffect, useRef, useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'
import { attachmentKey, type ShownAttachment } from '../posts/attachments'
import { AnimeAttachmentResults } from './anime-attachment-results'
import { CollectionAttachmentResults } from './collection-attachment-results'
import type { AttachmentKind } from './use-post-composer'

/**
 * Both Results components take the same AttachmentChoice props, so the panel renders either one
 * without branching on the kind.
 */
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

/**
 * Used as a ref, so it gets null when the field is removed, hence the optional calls. As it stays
 * the same function between renders, typing doesn't trigger the focus and scroll again.
 */
function focusField(field: HTMLInputElement | null): void {
  field?.focus()
  // The on-screen keyboard would cover the results.
  if (matchMedia('(pointer: coarse)').matches) field?.closest('section')?.scrollIntoView()
}

interface AttachmentPickerProps {
  kind: AttachmentKind
  /**
   * Must be a new array whenever the selection changes, because the scroll effect compares it by
   * identity.
   */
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
  // Set only between a click on an option and the effect that follows. Otherwise it is null, and a
  // selection changed from elsewhere doesn't scroll the page.
  const topBefore = useRef<number>(null)

  // Scroll anchoring: a new attachment makes the form above longer. The next option stays under the pointer.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once the changed selection has rendered
  useLayoutEffect(() => {
    if (!picker.current || topBefore.current === null) return
    const { top } = picker.current.getBoundingClientRect()
    // If the panel's top was at 300 before the click and is at 372 now, the page scrolls down by
    // 72 and the top is back at 300. 'instant' overrides any smooth scrolling set in CSS, which
    // would make the shift visible.
    scrollBy({ top: top - topBefore.current, behavior: 'instant' })
    // Cleared so that a later change can't reuse an outdated position.
    topBefore.current = null
  }, [selected])

  function toggle(candidate: ShownAttachment): void {
    // Must be measured before onToggle, while the page still has its old layout.
    topBefore.current = picker.current?.getBoundingClientRect().top ?? null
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
          ref={focusField}
          aria-label={search}
          placeholder={placeholder}
          value={text}
          disabled={disabled}
          onChange={(event) => setText(event.target.value)}
          onKeyDown={(event) => {
            // Enter would submit the post's form around this field.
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
