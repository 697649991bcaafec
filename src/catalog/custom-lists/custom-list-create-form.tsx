/*
 * Renders the form that creates a custom list with one title already in it. The typed name is
 * local state and is gone once the form unmounts, while the request runs through the operation
 * handed in by the parent. That operation's pending flag disables the field and both buttons here.
 * On success the form is closed first and the toast follows.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import type { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { toast } from '@/shared/ui/toasts/toast'
import { createCustomList, isValidCustomListName } from './custom-list-api'
import { CustomListNameField } from './custom-list-name-field'

interface CustomListCreateFormProps {
  /** The first title of the new list. */
  animeId: number
  operation: ReturnType<typeof useScopedOperation>
  onClose: () => void
}

/**
 * Serves as a ref callback, so it gets the form on mount and null on unmount. It stands outside
 * the component to keep one identity: an inline function would run again on each render and pull
 * the focus back to the input.
 */
const focusName = (form: HTMLFormElement | null) => form?.querySelector('input')?.focus()

export function CustomListCreateForm(props: CustomListCreateFormProps) {
  const { animeId, operation, onClose } = props
  const { run, pending } = operation
  const [name, setName] = useState('')
  const create = () =>
    run(
      (signal) => createCustomList({ name, initial_anilist_id: animeId }, { signal }),
      () => {
        onClose()
        toast.success('Список создан и аниме добавлено')
      },
    )
  return (
    <form
      ref={focusName}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load a new page.
        event.preventDefault()
        void create()
      }}
    >
      <CustomListNameField value={name} disabled={pending} onValueChange={setName} />
      <div className="dialog-foot">
        <Button variant="outline" disabled={pending} onClick={onClose}>
          Отмена
        </Button>
        <Button type="submit" disabled={pending || !isValidCustomListName(name)}>
          <PendingIcon icon={Plus} pending={pending} />
          Создать
        </Button>
      </div>
    </form>
  )
}
