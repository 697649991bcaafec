import { X } from 'lucide-react'
import { useState } from 'react'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'

interface ContinueWatchingRemoveButtonProps {
  title: string
  /** The viewer and the title that a removal is meant for. */
  scope: string
  onRemove: (signal: AbortSignal) => Promise<void>
}

/** Makes the site forget where the viewer stopped in a title. */
export function ContinueWatchingRemoveButton(props: ContinueWatchingRemoveButtonProps) {
  const { title, scope, onRemove } = props
  const [isOpen, setOpen] = useState(false)
  const { run, pending } = useScopedOperation(scope)
  return (
    <ConfirmationDialog
      open={isOpen}
      onOpenChange={setOpen}
      title="Удалить из «Продолжить просмотр»?"
      description={`Сохранённые серия, озвучка и время для «${title}» будут сброшены во всех источниках. При следующем открытии просмотр начнётся с начала.`}
      confirmLabel="Удалить прогресс"
      pendingLabel="Удаление…"
      confirmVariant="destructive"
      isPending={pending}
      onConfirm={() => void run(onRemove, () => setOpen(false))}
      trigger={
        <button
          type="button"
          className="poster-badge px-1.5"
          aria-label={`Удалить прогресс просмотра «${title}»`}
        >
          <X className="icon icon-sm" />
        </button>
      }
    />
  )
}
