/*
 * Opens the artwork editor for one title and loads its entry. The save action is created here and
 * passed down, so the dialog can refuse to close while a save is running. A successful save and
 * the user's own closing both go through the same local state.
 */
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { useArtworkEntry, useArtworkSave } from '../artwork-api'
import { ArtworkBindingStep } from './artwork-binding-step'
import './artwork.css'

interface ArtworkEntryDialogProps {
  /** The title's id. */
  id: number
  onClose: () => void
}

export function ArtworkEntryDialog({ id, onClose }: ArtworkEntryDialogProps) {
  // Closing flips this first, and the parent's onClose is attached to onClosed. The parent
  // therefore shouldn't unmount the dialog by itself at the first click.
  const [isOpen, setOpen] = useState(true)
  const close = () => setOpen(false)
  const query = useArtworkEntry(id)
  const action = useArtworkSave(id)
  // The entry may remain available after a failed refetch; the fieldset then shows it but disables
  // it, since isSuccess is false.
  const entry = availableData(query)
  // The open state starts as true, so a change request is treated as a request to close, and it is
  // ignored while a save is pending. The title falls back to the id until the entry has loaded.
  return (
    <Dialog open={isOpen} onOpenChange={() => action.pending || close()} onClosed={onClose}>
      <DialogContent className="artwork">
        <DialogHeader>
          <DialogTitle>{(query.isSuccess && query.data.title) || `Аниме ${id}`}</DialogTitle>
          <DialogClose disabled={action.pending} />
          <DialogDescription>Выбор постера и баннера, настройка кадрирования</DialogDescription>
        </DialogHeader>
        <QueryErrorAlert query={query} text={describeError} />
        {query.isPending && <p role="status">Загрузка…</p>}
        {entry && (
          <fieldset disabled={!query.isSuccess}>
            <ArtworkBindingStep entry={entry} action={action} onSaved={close} />
          </fieldset>
        )}
      </DialogContent>
    </Dialog>
  )
}
