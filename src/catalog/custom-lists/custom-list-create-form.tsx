import { Plus } from 'lucide-react'
import { Button } from '@/shared/ui/button'
import { PendingIcon } from '@/shared/ui/pending-icon'
import { isValidCustomListName } from './custom-list-api'
import { CustomListNameField } from './custom-list-name-field'

interface CustomListCreateFormProps {
  creating: boolean
  name: string
  busy: boolean
  onOpen: () => void
  onNameChange: (name: string) => void
  onCreate: () => void
  onCancel: () => void
}

const enterName = (form: HTMLFormElement | null) => form?.querySelector('input')?.focus()

/** A button that becomes the form for a new list. */
export function CustomListCreateForm(props: CustomListCreateFormProps) {
  const { creating, name, busy, onOpen, onNameChange, onCreate, onCancel } = props
  if (!creating) {
    return (
      <Button
        variant="ghost"
        className="w-full border border-dashed border-input"
        disabled={busy}
        onClick={onOpen}
      >
        <Plus className="icon" />
        Создать список
      </Button>
    )
  }
  return (
    <form
      ref={enterName}
      onSubmit={(event) => {
        event.preventDefault()
        onCreate()
      }}
    >
      <CustomListNameField value={name} disabled={busy} onValueChange={onNameChange} />
      <div className="dialog-foot">
        <Button variant="outline" disabled={busy} onClick={onCancel}>
          Отмена
        </Button>
        <Button type="submit" disabled={busy || !isValidCustomListName(name)}>
          <PendingIcon icon={Plus} pending={busy} />
          Создать
        </Button>
      </div>
    </form>
  )
}
