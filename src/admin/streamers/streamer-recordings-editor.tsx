/*
 * Edits an ordered list of recordings that the parent owns. Edits, moves, additions and removals
 * build a new array and hand it to onChange, and the rows show the change once the parent passes
 * that array back. Rows are keyed by position, so moving a recording changes the values inside two
 * rows and leaves the row elements in place. The focus handling in move relies on this.
 */
import { ArrowDown, ArrowUp, Plus, X } from 'lucide-react'
import { useRef } from 'react'
import type { StreamerRecordingDraft } from '@/shared/contracts/streamer-drafts.contract'
import { Button } from '@/shared/ui/controls/button'
import { LabelledInput } from '../components/labelled-input'

interface StreamerRecordingsEditorProps {
  recordings: readonly StreamerRecordingDraft[]
  onChange: (recordings: StreamerRecordingDraft[]) => void
}

/** In the order in which viewers see them. */
export function StreamerRecordingsEditor(props: StreamerRecordingsEditorProps) {
  const { recordings, onChange } = props
  // Gives move access to the row elements, whose order matches the recordings.
  const list = useRef<HTMLOListElement>(null)

  // Merges the changes into a copy of one recording and keeps the other objects as they are. The
  // label input passes null for an empty text, so a cleared label is null and not an empty string.
  function change(index: number, changes: Partial<StreamerRecordingDraft>): void {
    onChange(recordings.map((one, position) => (position === index ? { ...one, ...changes } : one)))
  }
  // The buttons at both ends are disabled, so index + step stays within the list.
  function move(index: number, step: 1 | -1): void {
    const moved = [...recordings]
    // The inner splice runs first and takes the recording out, then the outer one inserts it at
    // its new position. With [A, B, C], move(0, 1) leaves [B, C] and inserts A at 1, giving [B, A,
    // C].
    moved.splice(index + step, 0, ...moved.splice(index, 1))
    onChange(moved)
    // Keeps the focus on the moved recording, on the other button when it can't move any further.
    const row = list.current?.children[index + step]
    // The first two buttons of a row are up and down; the slice leaves out the one that removes
    // the recording. Whether they are disabled depends on the position and the list length, which
    // a move doesn't change, so they can be read before the new order is rendered.
    const moveButtons = [...(row?.querySelectorAll('button') ?? [])].slice(0, 2)
    // Puts the button of the current direction first. Moving the second of three recordings down
    // lands it on the last row, where down is disabled, so the focus goes to up.
    if (step === 1) moveButtons.reverse()
    moveButtons.find((button) => !button.disabled)?.focus()
  }

  return (
    <>
      <ol ref={list} className="grid gap-4">
        {recordings.map(({ url, label }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: recordings have no id
          <li key={index} className="grid gap-x-4 gap-y-2 sm:grid-cols-2">
            <div className="col-span-full flex items-center">
              <h4 className="grow font-medium">Запись {index + 1}</h4>
              <Button
                variant="ghost"
                size="icon"
                aria-label="Переместить выше"
                disabled={index === 0}
                onClick={() => move(index, -1)}
              >
                <ArrowUp className="icon" />
              </Button>
              <Button
                variant="ghost"
                size="icon"
                aria-label="Переместить ниже"
                disabled={index === recordings.length - 1}
                onClick={() => move(index, 1)}
              >
                <ArrowDown className="icon" />
              </Button>
              <Button
                variant="ghost"
                size="icon"
                aria-label={`Убрать запись ${index + 1}`}
                onClick={() => onChange(recordings.filter((_, position) => position !== index))}
              >
                <X className="icon" />
              </Button>
            </div>
            <LabelledInput
              label="Ссылка (YouTube, Telegram, Boosty или Яндекс Диск)"
              type="url"
              required
              value={url}
              onChange={({ target }) => change(index, { url: target.value })}
            />
            <LabelledInput
              label="Серии или название записи"
              placeholder="Серии 1–3"
              value={label ?? ''}
              onChange={({ target }) => change(index, { label: target.value || null })}
            />
          </li>
        ))}
      </ol>
      <Button
        variant="outline"
        size="sm"
        className="justify-self-start"
        onClick={() => onChange([...recordings, { url: '', label: null }])}
      >
        <Plus className="icon" />
        Добавить запись
      </Button>
    </>
  )
}
