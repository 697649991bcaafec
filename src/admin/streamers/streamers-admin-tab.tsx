/*
 * Switches the streamers section between the list, the editor and the delete dialog. One view
 * value decides what is shown: the editor takes the place of the list, while the delete dialog
 * opens over it. StreamerList reports clicks as the next view through onShow, and closing either
 * one returns to the list. The query lives in the tab, so the list and the dialog share its
 * loading and error state.
 */
import { Radio } from 'lucide-react'
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { Link } from 'react-router'
import { describeError } from '@/shared/api/errors/error-messages'
import type { StreamerSummary } from '@/shared/contracts/streamers.contract'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StreamerPhoto } from '@/streamers/streamer-photo'
import { AdminSectionHeader } from '../components/admin-section-header'
import { useAdminStreamers } from './admin-streamers-api'
import { StreamerDeleteDialog } from './streamer-delete-dialog'
import { StreamerEditorPanel } from './streamer-editor-panel'
import './streamers-admin-tab.css'

/**
 * A union keeps impossible combinations out, such as an editor and a delete dialog at the same
 * time. The delete view carries the summary from the clicked row, so the dialog keeps its streamer
 * even when a refetch changes the list.
 */
type View =
  | { type: 'list' }
  /** The id is null for a new streamer. */
  | { type: 'editor'; id: string | null }
  | { type: 'delete'; streamer: StreamerSummary }

export function StreamersAdminTab() {
  const [view, setView] = useState<View>({ type: 'list' })
  // The section has a tabIndex of -1, so closeEditor can focus it from code while the Tab key
  // skips it.
  const section = useRef<HTMLElement>(null)
  // Mounted in every view, so that the list is fresh after an edit.
  const query = useAdminStreamers()

  function closeEditor(): void {
    // Renders the list at once, so the editor has left the page before the focus is moved below.
    // With a plain setView the editor would still be mounted at that point.
    flushSync(() => setView({ type: 'list' }))
    // A colleague may have deleted the streamer meanwhile.
    void query.refetch({ cancelRefetch: false })
    // The focused element is gone.
    section.current?.focus()
  }

  return (
    <section ref={section} tabIndex={-1} className="outline-none">
      {view.type === 'editor' ? (
        <StreamerEditorPanel streamerId={view.id} onClose={closeEditor} />
      ) : (
        <StreamerList query={query} isCovered={view.type === 'delete'} onShow={setView} />
      )}
      {view.type === 'delete' && (
        <StreamerDeleteDialog
          streamer={view.streamer}
          unavailable={query.isError || query.isFetching}
          onClose={() => setView({ type: 'list' })}
        />
      )}
    </section>
  )
}

interface StreamerListProps {
  query: ReturnType<typeof useAdminStreamers>
  /** A dialog is open over the list. */
  isCovered: boolean
  onShow: (view: View) => void
}

/**
 * An error comes first and hides rows that loaded earlier. Without an error, missing data means
 * loading, and an empty array gets its own text. A refetch in the background keeps the rows
 * visible.
 */
function StreamerList({ query, isCovered, onShow }: StreamerListProps) {
  const { data, isError, isFetching } = query
  // Editing and deleting start from a row, so they are marked disabled while the rows are being
  // refetched. Adding a streamer needs no row: its button depends on the dialog and on an error,
  // not on fetching.
  const isBlocked = isCovered || isFetching
  return (
    <>
      <AdminSectionHeader icon={Radio} title="Стримеры">
        <Button
          variant="secondary"
          aria-disabled={isCovered || isError}
          onClick={() => onShow({ type: 'editor', id: null })}
        >
          Добавить стримера
        </Button>
      </AdminSectionHeader>
      {isError ? (
        <QueryErrorAlert query={query} text={describeError} />
      ) : !data ? (
        <p role="status">Загрузка…</p>
      ) : data.items.length === 0 ? (
        <p role="status">Стримеры пока не добавлены.</p>
      ) : (
        <ul>
          {data.items.map((streamer) => (
            <li key={streamer.id} className="admin-row streamer-row">
              <StreamerPhoto url={streamer.photo_url} sizes="3rem" loading="lazy" />
              <Link to={`/streamers/${streamer.id}`} className="type-card">
                {streamer.name}
              </Link>
              <Button
                variant="outline"
                size="sm"
                aria-disabled={isBlocked}
                onClick={() => onShow({ type: 'editor', id: streamer.id })}
              >
                Редактировать
              </Button>
              <Button
                variant="outline"
                size="sm"
                aria-disabled={isBlocked}
                onClick={() => onShow({ type: 'delete', streamer })}
              >
                Удалить
              </Button>
            </li>
          ))}
        </ul>
      )}
    </>
  )
}
