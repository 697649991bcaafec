/*
 * The form for creating a streamer or editing an existing one. It copies the record into local
 * state, and the fields, the title picker and the archive editors change that copy. On submit the
 * state is turned into a draft, validated, and sent as a creation or as an update that carries the
 * revision being edited. Editing is locked while a save is pending, the record is unavailable, or
 * a newer version exists.
 */
import { type FormEvent, type KeyboardEvent, useCallback, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { AnimePicker } from '@/catalog/search/anime-picker'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  isStreamerDraft,
  type StreamerArchiveDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import type { StreamerDetail } from '@/shared/contracts/streamers.contract'
import { Button } from '@/shared/ui/controls/button'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { createStreamer, updateStreamer } from '@/streamers/streamer-drafts-api'
import { LabelledInput } from '../components/labelled-input'
import { StreamerArchiveEditor } from './streamer-archive-editor'
import {
  type StreamerEditorState,
  streamerDraftOf,
  streamerEditorState,
  withAnime,
} from './streamer-editor-state'
import { StreamerLinkFields } from './streamer-link-fields'
import { useStreamerMutation } from './use-streamer-mutation'

const pickerLabels = {
  field: 'Добавить аниме',
  placeholder: 'Найти аниме…',
  popover: 'Добавить аниме в архив',
  list: 'Результаты поиска',
  empty: 'Ничего не найдено.',
}

interface StreamerEditorFormProps {
  /** The version to edit; null for a new streamer. */
  streamer: StreamerDetail | null
  /** Set when a colleague has saved a newer version: loads it and discards the edits. */
  onLoadLatest?: (() => void) | undefined
  /** The record couldn't be refetched: the fields are hidden, but keep their values. */
  isHidden: boolean
  /** The record is loading. */
  unavailable: boolean
  onClose: () => void
}

/**
 * The edits live in this component's state and not in the fields, which is why the fieldset can be
 * removed while hidden and come back with the same values.
 */
export function StreamerEditorForm(props: StreamerEditorFormProps) {
  const { streamer, onLoadLatest, isHidden, unavailable, onClose } = props
  // Read from `streamer` at the first render only. A later version in the prop doesn't reach the
  // fields, so the parent must remount the form with a new key to load one.
  const [fields, setFields] = useState(() => streamerEditorState(streamer))
  // Updated on submit, not while typing, so the message stays until the next attempt to save.
  const [isInvalid, setInvalid] = useState(false)
  const archives = useRef<HTMLUListElement>(null)
  const { errorText, run, pending } = useStreamerMutation('streamer-editor', streamer)
  // The form's own save also arrives as a new version, before the mutation is over.
  const isOutdated = !pending && onLoadLatest !== undefined
  // Disables the fieldset and guards `addAnime`. The close button depends on `pending` alone, so
  // an outdated or unavailable form can still be left.
  const isLocked = pending || unavailable || isOutdated

  // Merges into the fields of the current render, so two calls within one event would lose the
  // first change. The archive callbacks use the updater form instead.
  const change = (changes: Partial<StreamerEditorState>) => setFields({ ...fields, ...changes })
  // The updater form reads the current state without depending on it, so the callback never
  // changes and the memoized archive editors can skip rendering. The entry is found by `anime_id`;
  // spreading it keeps the title, which isn't part of the request.
  const changeArchive = useCallback(
    (request: StreamerArchiveDraft) =>
      setFields((current) => ({
        ...current,
        archives: current.archives.map((entry) =>
          entry.request.anime_id === request.anime_id ? { ...entry, request } : entry,
        ),
      })),
    [],
  )
  // Stable for the same reason as `changeArchive`. An id that is no longer in the list changes
  // nothing.
  const removeArchive = useCallback(
    (animeId: number) =>
      setFields((current) => ({
        ...current,
        archives: current.archives.filter(({ request }) => request.anime_id !== animeId),
      })),
    [],
  )

  function addAnime(anime: AnimeResponse): void {
    // The search results are outside the fieldset, so it can't disable them.
    if (isLocked) return
    // The new item must be in the DOM before the next statement looks for the last child. With an
    // ordinary state update the list would still be the old one, and the page would scroll to the
    // previous last title.
    flushSync(() => setFields(withAnime(fields, anime)))
    // It is added at the end of the archive, possibly many screens below.
    archives.current?.lastElementChild?.scrollIntoView({ block: 'center' })
  }
  // Validates the draft as a whole and sends nothing if it is incomplete. `onClose` is handed to
  // `run` rather than called here, so the form and its edits remain while the request is under
  // way.
  function save(event: FormEvent): void {
    event.preventDefault()
    // Editor state and draft differ in shape: the state also holds titles for display, while the
    // draft is what the validator and the requests take.
    const draft = streamerDraftOf(fields)
    const isComplete = isStreamerDraft(draft)
    setInvalid(!isComplete)
    if (!isComplete) return
    void run<unknown>(
      (options) =>
        streamer
          ? updateStreamer(streamer.id, { ...draft, revision: streamer.revision }, options)
          : createStreamer(draft, options),
      onClose,
    )
  }

  return (
    <form className="streamer-form" onSubmit={save} onKeyDown={preventComboboxSubmit}>
      {!isHidden && (
        <fieldset className="contents" disabled={isLocked}>
          <LabelledInput
            label="Имя"
            required
            value={fields.name}
            onChange={({ target }) => change({ name: target.value })}
          />
          <LabelledInput
            label="Фото (HTTPS-ссылка или файл сайта)"
            required
            value={fields.photo_url}
            onChange={({ target }) => change({ photo_url: target.value })}
          />
          <StreamerLinkFields links={fields.links} onChange={(links) => change({ links })} />
          <AnimePicker
            selectedIds={new Set(fields.archives.map(({ request }) => request.anime_id))}
            onSelect={addAnime}
            labels={pickerLabels}
          />
          <ul ref={archives} className="grid gap-6">
            {fields.archives.map(({ title, request }) => (
              <StreamerArchiveEditor
                key={request.anime_id}
                archive={request}
                title={title}
                onChange={changeArchive}
                onRemove={removeArchive}
              />
            ))}
          </ul>
        </fieldset>
      )}
      <footer>
        {isOutdated && (
          <RetryAlert
            message="Архив изменился. Загрузи актуальную версию перед сохранением."
            action="Загрузить актуальную версию"
            disabled={unavailable}
            onRetry={onLoadLatest}
          />
        )}
        {isInvalid && (
          <p role="alert" className="error">
            Проверь имя, фото, соцссылки, оценки и ссылки на записи.
          </p>
        )}
        {errorText && (
          <p role="alert" className="error">
            {errorText}
          </p>
        )}
        <LoadingButton
          type="submit"
          label="Сохранить"
          pendingLabel="Сохранение…"
          pending={pending}
          aria-disabled={isLocked}
        />
        <Button variant="outline" disabled={pending} onClick={onClose}>
          Закрыть
        </Button>
      </footer>
    </form>
  )
}

/** Enter in the title search selects a result. */
function preventComboboxSubmit(event: KeyboardEvent): void {
  // The key event bubbles up from the picker's input to the form. Preventing its default stops the
  // browser from submitting the form; Enter in the other text fields still submits.
  if (event.key === 'Enter' && (event.target as Element).role === 'combobox') event.preventDefault()
}
