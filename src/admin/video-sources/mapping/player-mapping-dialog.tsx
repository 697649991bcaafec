/*
 * Shows one catalogue's mapping in a modal dialog: the source's episodes on top and the editor of
 * the rules below. It owns both the mapping query and the save action, and hands them to the
 * editor, because the dialog's own closing depends on whether a save is pending. The episode table
 * loads by itself, so its failure doesn't hide the editor.
 */
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import type { VideoCatalogProvider } from '@/shared/contracts/admin-video-sources.contract'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { videoProviderNames } from '../video-source-labels'
import { PlayerMappingEditor } from './player-mapping-editor'
import { usePlayerMapping, usePlayerMappingSave } from './player-mappings-api'
import { SourceEpisodeTable } from './source-episode-table'
import './player-mapping.css'

interface PlayerMappingDialogProps {
  provider: VideoCatalogProvider
  catalogId: number
  onClose: () => void
}

/** Closed only by its buttons, because it contains long texts. */
export function PlayerMappingDialog({ provider, catalogId, onClose }: PlayerMappingDialogProps) {
  // Closing takes two steps: this state closes the dialog, and the parent's onClose is passed on
  // as onClosed rather than called here.
  const [isOpen, setOpen] = useState(true)
  // The editor gets this same function for cancelling and for a finished save. The dialog's own
  // requests to close also end here, but are ignored while a save is pending.
  const close = () => setOpen(false)
  const mapping = usePlayerMapping(provider, catalogId)
  const action = usePlayerMappingSave(provider, catalogId)
  // Data can be present while the query isn't in its success state. The editor is then shown
  // inside a disabled fieldset, so the rules can be read but not changed.
  const data = availableData(mapping)
  return (
    <Dialog open={isOpen} onOpenChange={() => action.pending || close()} onClosed={onClose}>
      <DialogContent
        className="player-mapping"
        onEscapeKeyDown={preventClose}
        onInteractOutside={preventClose}
      >
        <DialogHeader>
          <DialogTitle>Привязки серий: {videoProviderNames[provider]}</DialogTitle>
          <DialogClose disabled={action.pending} />
          <DialogDescription>
            Каталог {catalogId}. Правила всех карточек этого каталога сохраняются вместе.
            Неподтверждённые серии сохраняют нумерацию источника.
          </DialogDescription>
        </DialogHeader>
        <SourceEpisodeTable provider={provider} catalogId={catalogId} />
        {mapping.isPending && <p role="status">Загружаем привязки…</p>}
        <QueryErrorAlert query={mapping} text={describeError} />
        {data && (
          <fieldset disabled={!mapping.isSuccess}>
            <PlayerMappingEditor mapping={data} action={action} onClose={close} />
          </fieldset>
        )}
      </DialogContent>
    </Dialog>
  )
}

/**
 * Cancels the default action of Escape and of a press outside, which would close the dialog and
 * lose the edited text.
 */
function preventClose(event: Event): void {
  event.preventDefault()
}
