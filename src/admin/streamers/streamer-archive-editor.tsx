/*
 * Edits one title in a streamer's archive: its status, rating and recordings. It keeps no draft of
 * its own; a change builds a complete new archive object and sends it up through `onChange`, and
 * the new values come back as props.
 */
import { type CSSProperties, memo, useId } from 'react'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isStreamerArchiveStatus,
  type StreamerArchiveDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import { ratingRange } from '@/shared/contracts/tables/streamers'
import { Button } from '@/shared/ui/controls/button'
import { streamerArchiveStatusLabels } from '@/streamers/streamer-labels'
import { LabelledInput } from '../components/labelled-input'
import { StreamerRecordingsEditor } from './streamer-recordings-editor'

interface StreamerArchiveEditorProps {
  /**
   * A null status or rating means "not set". The fields show null as an empty string and turn an
   * empty string back into null: typing 7.25 yields 7.25, while clearing the field yields null
   * instead of the NaN that `valueAsNumber` would give.
   */
  archive: StreamerArchiveDraft
  title: string
  /**
   * Receives the whole archive, not just the changed field. `memo` compares props by identity, so
   * this callback and `onRemove` must stay the same between renders; inline functions in the
   * parent would make every title render again on each keystroke.
   */
  onChange: (archive: StreamerArchiveDraft) => void
  /**
   * Gets the id rather than the archive, so one function can serve the whole list.
   */
  onRemove: (animeId: number) => void
}

/** Memoized, because an archive may have hundreds of titles. */
export const StreamerArchiveEditor = memo(function StreamerArchiveEditor(
  props: StreamerArchiveEditorProps,
) {
  const { archive, title, onChange, onRemove } = props
  // Many of these editors are on the page at once, so a fixed id would tie the labels to the wrong
  // select.
  const statusId = useId()
  return (
    <li
      className="archive-draft"
      style={{ '--recordings': archive.recordings.length } as CSSProperties}
    >
      <div className="flex flex-wrap items-center justify-between gap-2">
        <h3 className="type-title">{title}</h3>
        <Button variant="ghost" size="sm" onClick={() => onRemove(archive.anime_id)}>
          Убрать аниме
        </Button>
      </div>
      <div className="grid gap-4 sm:grid-cols-2">
        <div className="field">
          <label htmlFor={statusId}>Статус</label>
          <select
            id={statusId}
            className="input"
            value={archive.status ?? ''}
            onChange={({ target: { value } }) => {
              // The select yields a plain string. The empty option becomes null, and
              // `requireValid` checks anything else, so that the draft holds a known status.
              const status =
                value === ''
                  ? null
                  : requireValid(value, isStreamerArchiveStatus, 'Invalid archive status')
              // Copied rather than changed in place: the memoized editor would not notice a
              // mutation of the same object.
              onChange({ ...archive, status })
            }}
          >
            <option value="">Не указан</option>
            {Object.entries(streamerArchiveStatusLabels).map(([status, label]) => (
              <option key={status} value={status}>
                {label}
              </option>
            ))}
          </select>
        </div>
        <LabelledInput
          label="Оценка стримера"
          type="number"
          min={ratingRange.ratingMin}
          max={ratingRange.ratingMax}
          step="any"
          placeholder="Без оценки"
          value={archive.rating ?? ''}
          onChange={({ target: { value, valueAsNumber } }) =>
            onChange({ ...archive, rating: value === '' ? null : valueAsNumber })
          }
        />
      </div>
      <StreamerRecordingsEditor
        recordings={archive.recordings}
        onChange={(recordings) => onChange({ ...archive, recordings })}
      />
    </li>
  )
})
