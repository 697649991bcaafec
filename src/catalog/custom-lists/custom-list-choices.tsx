/*
 * Shows the viewer's custom lists as buttons that add an anime to a list or take it out. Two
 * queries feed it, one for the lists and one for the ids of those that contain the anime; the
 * buttons appear only when both have data. A click starts a request through the caller's
 * `operation`, which supplies the abort signal and the pending state and takes the callback that
 * shows the toast.
 */
import { Check, LoaderCircle, Plus } from 'lucide-react'
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { PlainButton } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { Spinner } from '@/shared/ui/feedback/spinner'
import type { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { toast } from '@/shared/ui/toasts/toast'
import {
  addCustomListEntry,
  removeCustomListEntry,
  useCustomListMembership,
  useMyCustomLists,
} from './custom-list-api'

interface CustomListChoicesProps {
  animeId: number
  /**
   * Belongs to the caller. While it is pending all the buttons are disabled, so a second toggle
   * can't start alongside the first.
   */
  operation: ReturnType<typeof useScopedOperation>
}

/** The viewer's lists as toggle buttons. */
export function CustomListChoices({ animeId, operation }: CustomListChoicesProps) {
  const { run, pending } = operation
  const lists = useMyCustomLists()
  const membership = useCustomListMembership(animeId)
  // The list clicked last. It isn't cleared when the request ends, so the spinner also depends on
  // `pending`.
  const [activeId, setActiveId] = useState<string | null>(null)
  // One failed query is enough for the alert, since without the membership a click couldn't tell
  // adding from removing. This comes before the check for data, so a failed refetch shows the
  // alert even if older data is still there.
  const error = lists.error ?? membership.error
  if (error) {
    const isFetching = lists.isFetching || membership.isFetching
    const refetch = () => Promise.all([lists.refetch(), membership.refetch()])
    return <QueryErrorAlert query={{ error, isFetching, refetch }} text={describeError} />
  }
  if (!lists.data || !membership.data) {
    return (
      <div className="grid justify-items-center py-4">
        <Spinner label="Загружаем списки" />
      </div>
    )
  }
  if (lists.data.length === 0) {
    return (
      <p className="hint">
        Списков пока нет. Создайте первый список и текущее аниме сразу попадёт в него.
      </p>
    )
  }
  const listIds = new Set(membership.data)
  function toggle(listId: string): void {
    // Fixed at the click, so that the request and its toast agree even if the membership is read
    // again in the meantime.
    const isListed = listIds.has(listId)
    setActiveId(listId)
    void run(
      async (signal) => {
        if (isListed) await removeCustomListEntry(listId, animeId, { signal })
        else await addCustomListEntry(listId, { anilist_id: animeId }, { signal })
      },
      () => toast.success(isListed ? 'Аниме удалено из списка' : 'Аниме добавлено в список'),
    )
  }
  return (
    <ul>
      {lists.data.map(({ id, name }) => {
        const selected = listIds.has(id)
        return (
          <li key={id}>
            <PlainButton
              className="menu-item hover:bg-secondary-hover aria-disabled:opacity-50"
              aria-pressed={selected}
              disabled={pending}
              onClick={() => toggle(id)}
            >
              <span className="clamp-2">{name}</span>
              <ChoiceIcon active={pending && id === activeId} selected={selected} />
            </PlainButton>
          </li>
        )
      })}
    </ul>
  )
}

/**
 * The spinner takes precedence over the check mark and the plus, which show the membership as last
 * read.
 */
function ChoiceIcon({ active, selected }: { active: boolean; selected: boolean }) {
  if (active) return <LoaderCircle className="icon spin" />
  return selected ? <Check className="icon text-primary-text" /> : <Plus className="icon" />
}
