/*
 * Asks for confirmation, then deletes the title's saved playback on the server. The scoped
 * operation runs the request, gives it an abort signal and reports whether it is pending. Its
 * refresh step invalidates both the history list and the title's own positions, since both show
 * what was deleted. The open state of the dialog lives here, and the callback given to `run`
 * closes it.
 */
import { X } from 'lucide-react'
import { useState } from 'react'
import {
  playbackHistoryQuery,
  removePlaybackHistoryEntry,
} from '@/player/progress/position/playback-positions-api'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { ConfirmationDialog } from '@/shared/ui/overlays/confirmation-dialog'
import type { ContinueWatchingEntry } from './continue-watching-entry'

interface ContinueWatchingRemoveButtonProps {
  entry: ContinueWatchingEntry
  ownerScope: string
}

/** Deletes the title's playback positions. */
export function ContinueWatchingRemoveButton(props: ContinueWatchingRemoveButtonProps) {
  const { entry, ownerScope: user_id } = props
  const { anilistId, anime, playback } = entry
  const title = animeDisplayTitle(anime)
  const [isOpen, setOpen] = useState(false)
  // The scope joins viewer and title, so operations of different cards or accounts don't share a
  // key.
  const { run, pending } = useScopedOperation(`${user_id}:${anilistId}`, {
    refresh: (client) =>
      Promise.all([
        invalidateQueries(client, { queryKey: playbackHistoryQuery(user_id).queryKey }),
        invalidateQueries(client, { queryKey: watchStatsKeys.positions(user_id, anilistId) }),
      ]),
  })
  // Provider and revision are taken from the entry on the card, so the request names the state of
  // the record that the viewer saw when confirming.
  const remove = (signal: AbortSignal) => {
    const { provider, revision } = playback
    return removePlaybackHistoryEntry(anilistId, { user_id, provider, revision }, signal)
  }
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
      onConfirm={() => void run(remove, () => setOpen(false))}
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
