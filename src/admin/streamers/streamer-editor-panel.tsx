/*
 * Shows the form for adding a streamer, or loads a record and shows the form for editing it. The
 * loaded record is held in two versions: the latest one from the query, and the one the form was
 * opened with. A background refetch can thus reveal a newer revision without overwriting what is
 * being typed.
 */
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { useAdminStreamer } from './admin-streamers-api'
import { StreamerEditorForm } from './streamer-editor-form'

interface StreamerEditorPanelProps {
  /** Null for a new streamer. */
  streamerId: string | null
  onClose: () => void
}

/** The button that had the focus is gone. */
const focusHeading = (heading: HTMLElement | null) => heading?.focus()

/**
 * The ref callback is defined outside the component so that it stays the same. An inline one would
 * run again after each render and pull the focus back to the heading.
 */
export function StreamerEditorPanel({ streamerId, onClose }: StreamerEditorPanelProps) {
  return (
    <>
      <h2 ref={focusHeading} tabIndex={-1} className="type-title mt-6 mb-4 outline-none">
        {streamerId === null ? 'Добавить стримера' : 'Редактировать архив'}
      </h2>
      {streamerId === null ? (
        <StreamerEditorForm
          streamer={null}
          isHidden={false}
          unavailable={false}
          onClose={onClose}
        />
      ) : (
        <StreamerEditor streamerId={streamerId} onClose={onClose} />
      )}
    </>
  )
}

interface StreamerEditorProps {
  streamerId: string
  onClose: () => void
}

/**
 * Separate from the panel because it calls a query hook, which needs an id and can't be called
 * conditionally.
 */
function StreamerEditor({ streamerId, onClose }: StreamerEditorProps) {
  const query = useAdminStreamer(streamerId)
  const { isError, isFetching, isPending } = query
  const latest = availableData(query)
  // The version being edited. It may start out undefined, and then changes only when the first
  // data arrives or the user asks for the latest version.
  const [edited, setEdited] = useState(latest)
  // Setting state during render makes React render again at once, without an effect. The `!edited`
  // check ends the loop and keeps later refetches from replacing the version.
  if (latest && !edited) setEdited(latest)
  // The revision is the form's key. If revision 3 is being edited and 4 arrives, the form stays
  // and is offered `onLoadLatest`; calling it makes 4 the edited version, and the new key remounts
  // the form with fresh fields.
  return (
    <div className="grid gap-4">
      <QueryErrorAlert query={query} text={describeError} />
      {latest && edited ? (
        <StreamerEditorForm
          key={edited.revision}
          streamer={edited}
          onLoadLatest={latest.revision === edited.revision ? undefined : () => setEdited(latest)}
          isHidden={isError}
          unavailable={isError || isFetching}
          onClose={onClose}
        />
      ) : (
        <>
          {isPending && <p role="status">Загрузка…</p>}
          <Button variant="outline" className="justify-self-start" onClick={onClose}>
            Закрыть
          </Button>
        </>
      )}
    </div>
  )
}
