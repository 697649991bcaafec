import { Check, LoaderCircle, Plus } from 'lucide-react'
import { describeError } from '@/shared/api/error-texts'
import type { CustomListResponse } from '@/shared/contracts/custom-lists.contract'
import { PlainButton } from '@/shared/ui/button'
import { Spinner } from '@/shared/ui/page-spinner'
import { RetryAlert } from '@/shared/ui/retry-alert'

interface CustomListChoicesProps {
  lists: readonly CustomListResponse[]
  selectedListIds: ReadonlySet<string>
  activeListId: string | null
  busy: boolean
  isListsLoading: boolean
  isContainingLoading: boolean
  readError: Error | null
  onRetry: () => void
  onToggle: (listId: string) => void
}

/** The viewer's lists as switches: pressed when the title is in them. */
export function CustomListChoices(props: CustomListChoicesProps) {
  const { lists, selectedListIds, activeListId, busy, readError, onRetry, onToggle } = props
  if (readError) return <RetryAlert message={describeError(readError)} onRetry={onRetry} />
  if (props.isListsLoading || props.isContainingLoading) {
    return (
      <div className="grid justify-items-center py-4">
        <Spinner label="Загружаем списки" />
      </div>
    )
  }
  if (lists.length === 0) {
    return (
      <p className="hint">
        Списков пока нет. Создайте первый список и текущее аниме сразу попадёт в него.
      </p>
    )
  }
  return (
    <ul>
      {lists.map(({ id, name }) => {
        const selected = selectedListIds.has(id)
        return (
          <li key={id}>
            <PlainButton
              className="menu-item hover:bg-secondary-hover aria-disabled:opacity-50"
              aria-pressed={selected}
              disabled={busy}
              onClick={() => onToggle(id)}
            >
              <span className="clamp-2">{name}</span>
              <ChoiceIcon active={id === activeListId} selected={selected} />
            </PlainButton>
          </li>
        )
      })}
    </ul>
  )
}

function ChoiceIcon({ active, selected }: { active: boolean; selected: boolean }) {
  if (active) return <LoaderCircle className="icon spin" />
  return selected ? <Check className="icon text-primary-text" /> : <Plus className="icon" />
}
